#pragma once
#include "engine/container/Implements.h"
#include "game/common/IAppBuildInfoProvider.h"

namespace game {
using namespace engine;

/// Version and commit of the running program; both "null" if unknown.
class AppBuildInfoProvider final : public Implements<IAppBuildInfoProvider> {
public:
    AppBuildInfoProvider();
    const std::string& GetBuildNumber() const override { return _buildNumber; }
    const std::string& GetCommitHash() const override { return _commitHash; }

private:
    std::string _buildNumber;
    std::string _commitHash;
};

}  // namespace game
