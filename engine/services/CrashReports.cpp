/*
 * Keeps the user in memory for GetUser and writes the calls to the ServiceLog instead of reporting
 * crashes.
 */
#include "engine/services/CrashReports.h"

#include "engine/services/ServiceLog.h"

namespace engine {
namespace {

class DesktopCrashReports final : public CrashReports {
public:
    void SetUser(const User& user) override {
        _user = user;
        // Only the id goes to the log; mail and name stay in _user.
        ServiceLog::Write("crash reports", "user", JsonObject().Add("id", user.Id));
    }
    User GetUser() const override { return _user; }
    void LaunchCompleted() override { ServiceLog::Write("crash reports", "launch completed"); }

private:
    User _user;
};

}  // namespace

Owned<CrashReports> CrashReports::MakeEveryday() { return MakeOwned<DesktopCrashReports>(); }

}  // namespace engine
