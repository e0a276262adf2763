#include "engine/program/Device.h"

#include <SDL.h>
#include <malloc.h>

#include <cstdlib>
#include <fstream>
#include <string>
#include <thread>

#include "engine/loop/FrameLoop.h"

namespace engine {
namespace {

/// The number after a name in one of the system's tables; -1: none.
double Read(const char* file, const std::string& name) {
    std::ifstream table(file);
    for (std::string line; std::getline(table, line);) {
        if (!line.starts_with(name)) continue;
        auto begin = line.find_first_of("0123456789", name.size());
        if (begin != std::string::npos) return std::strtod(line.c_str() + begin, nullptr);
    }
    return -1;
}
std::int64_t ReadMemory(const char* file, const std::string& name) {
    const double kilobytes = Read(file, name);
    return kilobytes < 0 ? -1 : static_cast<std::int64_t>(kilobytes * 1024);
}

float s_dots = 0;  // per inch, for play scripts; 0: the real value
const ResetHook s_reset{[] { s_dots = 0; }};

}  // namespace

int Device::Processors() {
    unsigned count = std::thread::hardware_concurrency();
    return count == 0 ? -1 : static_cast<int>(count);
}
int Device::ProcessorMegahertz() {
    double kilohertz = Read("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq", "");
    return static_cast<int>(kilohertz > 0 ? kilohertz / 1000 : Read("/proc/cpuinfo", "cpu MHz"));
}
std::int64_t Device::Memory() {
    static const std::int64_t all = ReadMemory("/proc/meminfo", "MemTotal:");
    return all;
}
std::int64_t Device::AvailableMemory() { return ReadMemory("/proc/meminfo", "MemAvailable:"); }
std::int64_t Device::UsedMemory() { return ReadMemory("/proc/self/status", "VmRSS:"); }
std::int64_t Device::HeapMemory() {
    const auto heap = mallinfo2();
    return static_cast<std::int64_t>(heap.arena + heap.hblkhd);
}
std::int64_t Device::UsedHeapMemory() {
    const auto heap = mallinfo2();
    return static_cast<std::int64_t>(heap.uordblks + heap.hblkhd);
}
float Device::DotsPerInch() {
    if (s_dots > 0) return s_dots;
    float dots = 0;
    return SDL_WasInit(SDL_INIT_VIDEO) != 0 && SDL_GetDisplayDPI(0, &dots, nullptr, nullptr) == 0 ? dots : -1;
}
void Device::SetDotsPerInch(float dots) { s_dots = dots; }

}  // namespace engine
