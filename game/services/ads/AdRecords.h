#pragma once
#include <string>

namespace engine {
struct AdError;
struct AdInfo;
}  // namespace engine

namespace game {

/// The ad network's data on an ad, in the form used by the statistics: JSON on one line.
struct AdRecords {
    static std::string Write(const engine::AdInfo& info);
    static std::string Write(const engine::AdError& error);
};

}  // namespace game
