/*
 * Reads the build number and commit once, on construction, and keeps them.
 */
#include "game/common/AppBuildInfoProvider.h"

#include "engine/program/Application.h"
#include "game/common/Binding.h"

namespace game {

BINDING(AppBuildInfoProvider) { builder.Bind<IAppBuildInfoProvider, AppBuildInfoProvider>(); }

AppBuildInfoProvider::AppBuildInfoProvider()
    : _buildNumber(engine::Application::BuildNumber()), _commitHash(engine::Application::Commit()) {
    // If either is missing, both are replaced, so half an answer is never given.
    if (_buildNumber.empty() || _commitHash.empty()) _buildNumber = _commitHash = "null";
}

}  // namespace game
