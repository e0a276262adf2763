#pragma once
#include <string>

#include "engine/services/OutsideService.h"

namespace engine {

/// The service that reports crashes, together with the user's name.
class CrashReports : public OutsideService<CrashReports> {
public:
    struct User {
        std::string Id, Mail, Name;
    };
    virtual void SetUser(const User& user) = 0;
    virtual User GetUser() const = 0;
    virtual void LaunchCompleted() = 0;  // later crashes don't count as failed starts

    static Owned<CrashReports> MakeEveryday();
};

}  // namespace engine
