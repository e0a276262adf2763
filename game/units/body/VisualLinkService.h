#pragma once
#include <memory>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/effects/EffectLook.h"
#include "engine/scene/Component.h"

namespace engine {
class LineRenderer;
}

namespace game {
using namespace engine;

struct VisualLinkConfig {
    AnimationCurve WidthCurve;  // m, from start to end: two keys
    EffectPaint Material;
    int LineCount = 2;              // points, at least 2
    float Amplitude = 0;            // m by which its middle is above the straight line; negative: it sags
    float StartEffectDuration = 0;  // s, both to grow and to shrink

    DESCRIBED(VisualLinkConfig)
};

struct VisualLinkData {
    Ref<LineRenderer> Line;
    const VisualLinkConfig* Config = nullptr;
    Ref<Transform> From, To;
};

class IVisualLinkService {
public:
    virtual ~IVisualLinkService() = default;
    virtual std::shared_ptr<VisualLinkData> Spawn(Transform* from, Transform* to, const VisualLinkConfig& config) = 0;
    virtual void Despawn(const std::shared_ptr<VisualLinkData>& link) = 0;  // after it has shrunk
};

/// Draws lines between moving things. If either end disappears, so does the line.
class VisualLinkService : public Component, public IVisualLinkService {
public:
    std::shared_ptr<VisualLinkData> Spawn(Transform* from, Transform* to, const VisualLinkConfig& config) override;
    void Despawn(const std::shared_ptr<VisualLinkData>& link) override;

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    LineRenderer* GetLine();
    bool IsActiveLink(const std::shared_ptr<VisualLinkData>& link) const;
    void RemoveLink(const std::shared_ptr<VisualLinkData>& link);
    static void PlacePoints(const VisualLinkData& link);
    Routine AnimateWidth(Ref<LineRenderer> line, float duration, bool isInverted, Delegate<void()> onComplete);

    std::vector<Ref<LineRenderer>> _cachedLines;  // unused ones, taken from the front
    std::vector<std::shared_ptr<VisualLinkData>> _activeLinks;

    DESCRIBED(VisualLinkService)
};

}  // namespace game
