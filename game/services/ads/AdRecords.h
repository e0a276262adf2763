#pragma once
#include <string>

namespace engine {
struct AdError;
struct AdInfo;
}  // namespace engine

namespace game {

/// What the ad network tells about an ad, as the statistics want it: JSON on one line.
struct AdRecords {
    static std::string Write(const engine::AdInfo& info);
    static std::string Write(const engine::AdError& error);
};

}  // namespace game
