#include "game/ui/screens/districtProgression/DistrictProgressionSkillRewardView.h"

#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace game {

DESCRIBE(DistrictProgressionSkillRewardView, button, iconImage, activeImage)

void DistrictProgressionSkillRewardView::OnCreated() {
    button->OnClick().Add({this, [this] { OnClickAction(this); }});
}
void DistrictProgressionSkillRewardView::SetData(const Sprite& icon, const engine::VideoClip& video,
                                                 std::string titleKey) {
    iconImage->SetSprite(icon);
    VideoClip = video;
    TitleKey = std::move(titleKey);
}
void DistrictProgressionSkillRewardView::SetActive(bool isActive) { activeImage->Object().SetActive(isActive); }

}  // namespace game
