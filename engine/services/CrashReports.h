#pragma once
#include <string>

#include "engine/services/OutsideService.h"

namespace engine {

/// Who sends reports when the game breaks down, and under whose name.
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
