#include "game/activities/range/ShotScore.h"

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/WorldText.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

DESCRIBE(ShotScore, scoreText, canvasGroup)

void ShotScore::Construct(IPlayerProvider* playerProvider) {
    if (const IUnit* player = playerProvider->Player()) _player = player->Body()->Transform();
}

void ShotScore::SetScore(const std::string& score) { scoreText->SetText(score); }
void ShotScore::SetScoreTextColor(Color color) { scoreText->SetColor(color); }

void ShotScore::OnLateUpdate() {
    if (_player) GetTransform().SetForward(-_player->Forward());
}

void ShotScore::Launch() {
    const Vector3 top = GetTransform().Position() + Vector3{0, 1.5f, 0};
    Tween::Sequence()
        .Append(Tween::Scale(GetTransform(), 1, 0.05f))
        .Append(Tween::Move(GetTransform(), top, 0.75f).SetEase(Ease::InCirc))
        .Append(Tween::Alpha(*canvasGroup, 0, 0.75f).SetEase(Ease::InCirc))
        .AppendCallback({this, [this] { Object().Destroy(); }});
}

}  // namespace game
