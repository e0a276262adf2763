#pragma once
#include "engine/container/Implements.h"
#include "game/common/settings/ILanguageService.h"

namespace game {

class LanguageService final : public Implements<ILanguageService> {
public:
    static constexpr int FollowsDevice = -1;
    static int SavedLanguage();
    static SystemLanguage Language();  // the current one

    SystemLanguage GetCurrentLanguage() const override { return Language(); }
    void SetLanguage(SystemLanguage lang) override;
};

}  // namespace game
