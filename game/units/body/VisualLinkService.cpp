#include "game/units/body/VisualLinkService.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/effects/LineRenderer.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(VisualLinkConfig, WidthCurve, Material, LineCount, Amplitude, StartEffectDuration)
DESCRIBE(VisualLinkService)

void VisualLinkService::OnCreated() { Object().KeepAcrossScenes(); }

LineRenderer* VisualLinkService::GetLine() {
    while (!_cachedLines.empty()) {
        const Ref<LineRenderer> line = _cachedLines.front();
        _cachedLines.erase(_cachedLines.begin());
        if (line) return line.Get();
    }
    return SceneObject::Create("Link", &GetTransform())->Add<LineRenderer>();
}

std::shared_ptr<VisualLinkData> VisualLinkService::Spawn(Transform* from, Transform* to,
                                                         const VisualLinkConfig& config) {
    LineRenderer* line = GetLine();
    line->Width = 1;
    line->WidthOverLength = config.WidthCurve;
    line->Paint = config.Material;
    line->SetPointCount(static_cast<std::size_t>(std::max(config.LineCount, 2)));
    auto link = std::make_shared<VisualLinkData>(VisualLinkData{line, &config, from, to});
    _activeLinks.push_back(link);
    PlacePoints(*link);
    StartRoutine(AnimateWidth(line, config.StartEffectDuration, false, nullptr));
    return link;
}

bool VisualLinkService::IsActiveLink(const std::shared_ptr<VisualLinkData>& link) const {
    return std::find(_activeLinks.begin(), _activeLinks.end(), link) != _activeLinks.end();
}

void VisualLinkService::Despawn(const std::shared_ptr<VisualLinkData>& link) {
    if (!IsActiveLink(link)) return;
    StartRoutine(
        AnimateWidth(link->Line, link->Config->StartEffectDuration, true, {this, [this, link] { RemoveLink(link); }}));
}

void VisualLinkService::RemoveLink(const std::shared_ptr<VisualLinkData>& link) {
    if (!IsActiveLink(link)) return;
    if (link->Line) {
        link->Line->SetPointCount(0);
        _cachedLines.push_back(link->Line);
    }
    std::erase(_activeLinks, std::shared_ptr(link));
}

void VisualLinkService::OnUpdate() {
    for (std::size_t i = _activeLinks.size(); i-- > 0;) {
        const std::shared_ptr<VisualLinkData> link = _activeLinks[i];
        if (link->Line && link->From && link->To) {
            PlacePoints(*link);
        } else {
            RemoveLink(link);
        }
    }
}

void VisualLinkService::PlacePoints(const VisualLinkData& link) {
    const Vector3 from = link.From->Position(), way = link.To->Position() - from;
    const std::size_t count = link.Line->Points().size();
    for (std::size_t i = 0; i < count; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(count - 1);
        const float height = link.Config->Amplitude * std::sin(share * Pi);
        link.Line->SetPoint(i, from + way * share + Vector3{0, height, 0});
    }
}

// The line has no width beyond the second key. Moving that key makes it grow from its start and shrink back to it.
Routine VisualLinkService::AnimateWidth(Ref<LineRenderer> line, float duration, bool isInverted,
                                        Delegate<void()> onComplete) {
    const AnimationCurve whole = line->WidthOverLength;
    if (whole.Items.size() == 2) {
        for (float elapsed = 0.01f; elapsed < duration && line; elapsed += Clock::Delta()) {
            const float progress = isInverted ? 1 - elapsed / duration : elapsed / duration;
            AnimationCurve part = whole;
            Keyframe& end = part.Items[1];
            end.Time = Lerp(whole.Items[0].Time, whole.Items[1].Time, progress * progress);
            end.Value = 0;
            end.InTangent = Keyframe::Step;
            line->WidthOverLength = part;
            co_await NextFrame{};
        }
    }
    if (line) line->WidthOverLength = whole;
    if (onComplete) onComplete();
}

}  // namespace game
