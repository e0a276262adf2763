#pragma once

namespace game {

/// The picture quality on this device: chosen once by its memory size, then kept.
class IQualityIndexService {
public:
    virtual ~IQualityIndexService() = default;
    virtual int MaxQualityIndex() = 0;
    virtual int MinQualityIndex() = 0;
    virtual int GetQualityIndex(float performanceScore, int systemMemorySize) = 0;  // memory in MB
    virtual void SetQualityIndex(int qualityIndex) = 0;
};

}  // namespace game
