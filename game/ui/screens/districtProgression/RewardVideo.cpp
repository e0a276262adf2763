#include "game/ui/screens/districtProgression/RewardVideo.h"

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/StillPicture.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/VideoPlayer.h"

namespace game {

DESCRIBE(RewardVideo, player, preview)

void RewardVideo::SetPreview(const Sprite& sprite) {
    preview->SetSprite(sprite);
    preview->SetEnabled(!sprite.IsMissing());  // without a picture it would be a white box
}

void RewardVideo::Show(const VideoClip& clip) {
    player->SetClip(clip);
    player->Loops = true;
    if (!player->Object().IsActiveInHierarchy()) return;
    StopRoutines();
    StartRoutine(PlayFromFirstFrame());
}

void RewardVideo::ShowAll(std::span<const VideoClip> clips) {
    StopShowingAll();
    _clips.assign(clips.begin(), clips.end());
    Show(_clips.empty() ? VideoClip() : _clips.back());
    _loops = player->OnLoopPoint().Subscribe({this, &RewardVideo::Next});
}
void RewardVideo::StopShowingAll() {
    _loops.End();
    _next = 0;
}
void RewardVideo::Next() {
    if (_clips.empty()) return;
    if (_next >= _clips.size()) _next = 0;
    player->SetClip(_clips[_next++]);
    player->Play();
}

Routine RewardVideo::PlayFromFirstFrame() {
    if (player->Clip.IsMissing()) co_return;
    preview->Object().SetActive(true);
    bool isReady = false;
    const bool toldFrames = player->TellsFrames;
    const Subscription first = player->OnFrameReady().Subscribe({this, [&isReady](int) { isReady = true; }});
    player->TellsFrames = true;
    player->Prepare();
    player->StepForward();
    while (!isReady) co_await NextFrame{};
    player->TellsFrames = toldFrames;
    preview->Object().SetActive(false);
    player->Play();
}

void ShowSkinPicture(Image& image, const Sprite& sprite) {
    if (sprite.IsMissing()) return;
    image.SetSprite(sprite);
    const StillPicture* picture = sprite.Value() ? StillPicture::Find(*sprite.Value()) : nullptr;
    const float width = picture == nullptr ? 1 : static_cast<float>(picture->Width);
    const float height = picture == nullptr ? 1 : static_cast<float>(picture->Height);
    image.Object().GetOrAdd<LayoutElement>()->Aspect = width / height;
    image.Rect().AnchoredPosition.x = (height - width) / 3;
}

}  // namespace game
