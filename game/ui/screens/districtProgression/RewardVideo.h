#pragma once
#include <span>
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprite.h"

namespace engine {
class Image;
class VideoPlayer;
}  // namespace engine

namespace game {
using namespace engine;

/// A video of a reward, or several in turn. A still picture is shown until the first frame is ready.
class RewardVideo : public Component {
public:
    void SetPreview(const Sprite& sprite);
    void Show(const VideoClip& clip);
    void ShowAll(std::span<const VideoClip> clips);  // starts with the last one, then loops from the first
    void StopShowingAll();

private:
    void Next();
    Routine PlayFromFirstFrame();

    VideoPlayer* player = nullptr;
    Image* preview = nullptr;
    std::vector<VideoClip> _clips;
    std::size_t _next = 0;
    Subscription _loops;
    DESCRIBED(RewardVideo)
};

/// Shows a skin's picture beside the hero, keeping its proportions.
void ShowSkinPicture(Image& image, const Sprite& sprite);

}  // namespace game
