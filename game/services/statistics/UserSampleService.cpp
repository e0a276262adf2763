#include "engine/container/Implements.h"
#include "engine/storage/Preferences.h"
#include "game/common/Binding.h"
#include "game/services/statistics/IUserSampleProvider.h"

namespace game {
namespace {

/// All players are in the first sample; developers can change theirs until the next start.
class UserSampleService final : public Implements<IUserSampleProvider, IUserSampleCheatSetter> {
public:
    UserSampleId Get() override {
        constexpr int First = 1;
        if (!_userSampleId.Value) Set(UserSampleId(First));
        return _userSampleId;
    }
    void Set(UserSampleId userSampleId) override {
        if (Preferences::GetInt(SampleKey, -1) != userSampleId) Preferences::SetInt(SampleKey, userSampleId);
        _userSampleId = userSampleId;
    }

private:
    static constexpr const char* SampleKey = "Sample";
    UserSampleId _userSampleId;  // missing until first asked for
};

}  // namespace

BINDING(UserSampleService) { builder.BindInterfacesTo<UserSampleService>(); }

}  // namespace game
