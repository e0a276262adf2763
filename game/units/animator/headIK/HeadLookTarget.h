#pragma once
#include <array>
#include <cstdint>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class IHeadTrack;

enum class VisibleCheckType { None, SingleCast, BoxCast };
DESCRIBE_ENUM(VisibleCheckType, None, SingleCast, BoxCast)

/// Something that people like to look at.
class HeadLookTarget : public Component {
public:
    Vector3 lookPoint() const;  // in the world
    Event<IHeadTrack*>& onEnterLook() { return _onEnterLook; }
    Event<IHeadTrack*>& onExitLook() { return _onExitLook; }

    bool ignoreHeadTrackAngle = false;  // they look even if it is behind them
    Ref<Transform> lookPointTarget;     // none: the area's middle
    Vector3 centerArea{0};              // local, m
    Vector3 sizeArea{1};                // half the box, local, m
    bool useLimitToDetect = true;
    float minDistanceToDetect = 2;  // m; farther away, it isn't noticed
    VisibleCheckType visibleCheckType = VisibleCheckType::None;
    bool HideObject = false;

protected:
    void OnStart() override;

private:
    Event<IHeadTrack*> _onEnterLook, _onExitLook;

    DESCRIBED(HeadLookTarget)
};

struct LookTargetHelper {
    /// The box's corners in the world, ordered front before back, top before bottom, left before right.
    static std::array<Vector3, 8> LookPoints(const HeadLookTarget& target);
    static bool IsVisible(const HeadLookTarget& target, Vector3 from, std::uint32_t layerMask);

private:
    static bool CastPoint(const HeadLookTarget& target, Vector3 from, Vector3 point, std::uint32_t layerMask);
};

}  // namespace game
