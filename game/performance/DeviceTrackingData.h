#pragma once
#include <string>

namespace game {

/// The device's capabilities.
struct DeviceTrackingData {
    int ShaderLevel = 0;
    float VRam = 0;  // megabytes
    int Cpus = 0;
    float CpuFrequency = 0;      // megahertz; 0: unknown
    float SystemMemorySize = 0;  // megabytes
    int MaxComputeBufferInputsVertex = 0;
    int MaxComputeBufferInputsFragment = 0;
    int MaxComputeBufferInputsGeometry = 0;
    int MaxComputeBufferInputsCompute = 0;
    int MaxComputeWorkGroupSize = 0;
    int MaxComputeWorkGroupSizeZ = 0;
    int ConstantBufferOffsetAlignment = 0;
    int Width = 0;  // pixels of the screen

    std::string ToString() const;
};

}  // namespace game
