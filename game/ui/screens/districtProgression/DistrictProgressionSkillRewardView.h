#pragma once
#include <string>

#include "engine/base/Delegate.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprite.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace game {
using namespace engine;

/// One of the skills that come with a level. The code that fills the screen sets its data.
class DistrictProgressionSkillRewardView : public Component {
public:
    void SetData(const Sprite& icon, const VideoClip& video, std::string titleKey);
    void SetActive(bool isActive);

    Delegate<void(DistrictProgressionSkillRewardView*)> OnClickAction;
    std::string SkillId;
    std::string TitleKey;  // a term
    engine::VideoClip VideoClip;

protected:
    void OnCreated() override;

private:
    Button* button = nullptr;
    Image* iconImage = nullptr;
    Transform* activeImage = nullptr;  // marks the active one
    DESCRIBED(DistrictProgressionSkillRewardView)
};

}  // namespace game
