/*
 * Formats the main device figures as one line of text, leaving out the compute limits and the
 * buffer alignment.
 */
#include "game/performance/DeviceTrackingData.h"

#include "engine/base/Format.h"

namespace game {

std::string DeviceTrackingData::ToString() const {
    return engine::Format(
        "ShaderLevel = {0} VRam = {1} Cpus = {2} CpuFrequency = {3} SystemMemorySize = {4} Width = {5}", ShaderLevel,
        VRam, Cpus, CpuFrequency, SystemMemorySize, Width);
}

}  // namespace game
