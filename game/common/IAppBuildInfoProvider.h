/*
 * Lets callers read the build number and commit hash without knowing their source.
 */
#pragma once
#include <string>

namespace game {

class IAppBuildInfoProvider {
public:
    virtual ~IAppBuildInfoProvider() = default;
    virtual const std::string& GetBuildNumber() const = 0;
    virtual const std::string& GetCommitHash() const = 0;
};

}  // namespace game
