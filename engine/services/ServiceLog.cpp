#include "engine/services/ServiceLog.h"

#include <fstream>

#include "engine/base/Errors.h"
#include "engine/base/JsonWriter.h"
#include "engine/loop/Clock.h"

namespace engine {
namespace {

std::ofstream& File() {
    static auto& file = *new std::ofstream;
    return file;
}

}  // namespace

void ServiceLog::Open(const std::string& file) {
    File().close();
    File().clear();
    File().open(file, std::ios::trunc);
    if (!File()) throw InvalidOperationError("Can't write " + file);
}

void ServiceLog::Write(std::string_view service, std::string_view event, std::string_view members) {
    if (!File().is_open()) return;
    File() << "{\"time\":" << JsonNumber(Clock::RealTime()) << ",\"service\":" << JsonText(service)
           << ",\"event\":" << JsonText(event);
    if (!members.empty()) File() << "," << members;
    File() << "}" << std::endl;
}

}  // namespace engine
