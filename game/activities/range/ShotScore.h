#pragma once
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class WorldText;
}  // namespace engine

namespace game {
using namespace engine;

class IPlayerProvider;

/// The points for a shot, shown where it hit.
class ShotScore : public Component {
public:
    void Construct(IPlayerProvider* playerProvider);
    void SetScore(const std::string& score);
    void SetScoreTextColor(Color color);
    void Launch();  // it rises, fades and disappears

protected:
    void OnLateUpdate() override;

private:
    WorldText* scoreText = nullptr;
    CanvasGroup* canvasGroup = nullptr;
    Ref<Transform> _player;

    DESCRIBED(ShotScore)
};

}  // namespace game
