/*
 * Appends one JSON line per event to a file that Open starts afresh; until then events are
 * dropped.
 */
#include "engine/services/ServiceLog.h"

#include <fstream>

#include "engine/base/Errors.h"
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

void ServiceLog::Write(std::string_view service, std::string_view event, const JsonObject& data) {
    if (!File().is_open()) return;
    JsonObject line;
    line.Add("time", Clock::RealTime()).Add("service", service).Add("event", event).Add("data", data);
    // endl also flushes, so the lines written so far are in the file even if the program crashes.
    File() << line.Text() << std::endl;
}

}  // namespace engine
