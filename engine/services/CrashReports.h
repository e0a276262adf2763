#pragma once
#include <string>

#include "engine/services/OutsideService.h"

namespace engine {

/// The service that sends a report when the game breaks down, and the user's name on it.
class CrashReports : public OutsideService<CrashReports> {
public:
    struct User {
        std::string Id, Mail, Name;
    };
    virtual void SetUser(const User& user) = 0;
    virtual User GetUser() const = 0;
    virtual void LaunchCompleted() = 0;  // what breaks from now on was no failed start

    static Owned<CrashReports> MakeEveryday();
};

}  // namespace engine
