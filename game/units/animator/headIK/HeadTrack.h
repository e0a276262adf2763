/*
 * Declares a skin's head track with its settings and the state carried from one update to the
 * next. Angles are eased in two stages: _xRotation and _yRotation follow the wanted direction and
 * give the look point, then _currentLookAngle follows that point and is what turns the bones. Full
 * updates refill the cached rotations, and the others put them back.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/units/animator/headIK/HeadLookTarget.h"
#include "game/units/animator/headIK/IHeadTrack.h"

namespace engine {
class Animator;
}

namespace game {

class IAnimatorStateInfoController;

/// Belongs to a skin. Pairs of angles are vertical first, then horizontal, in degrees.
class HeadTrack : public Component, public IHeadTrack {
public:
    void Setup(Delegate<bool()> activateCondition) override;
    void UpdateHeadTrack(bool isFullUpdate) override;
    bool FreezeLookPoint() const override { return _freezeLookPoint; }
    void SetFreezeLookPoint(bool freeze) override { _freezeLookPoint = freeze; }
    bool IgnoreSmooth() const override { return _ignoreSmooth; }
    void SetIgnoreSmooth(bool ignore) override { _ignoreSmooth = ignore; }
    void LerpOffset(Vector2 spineOffset, Vector2 headOffset) override;
    void LerpOffset(Vector2 spineOffset, Vector2 headOffset, float lerp) override;
    void OnDetect(Collider& other) override;
    void OnLost(Collider& other) override;
    // Has an effect only while followCamera is on; simple and detected targets are then passed
    // over.
    void SetAlwaysFollowCamera(bool follow) override { _alwaysFollowCamera = follow; }
    void SetLookTarget(HeadLookTarget* target, bool priority) override;
    void SetSimpleTarget(Transform* target) override { _simpleTarget = target; }
    void RemoveSimpleTarget() override { _simpleTarget = nullptr; }
    void SetTemporaryLookPoint(Vector3 point, float time) override;

    Vector3 HeadPoint() const;

    // Local to the body: the axis for the vertical part of the turn.
    Vector3 upDownAxis{1, 0, 0};
    // How much of the turn head and body take while strafing, while aiming, and otherwise.
    float strafeHeadWeight = 0.6f, strafeBodyWeight = 0.6f;
    float aimingHeadWeight = 0.8f, aimingBodyWeight = 0.8f;
    float freeHeadWeight = 0.6f, freeBodyWeight = 0.6f;
    float smooth = 10;  // 1/s
    // The spine's offset is added before the angle limits apply, the head's after them, so only
    // the first is held within them.
    Vector2 defaultOffsetSpine{0}, defaultOffsetHead{0};
    bool followCamera = true;  // looks where the camera looks if there is nothing better
    // If off, a direction beyond the limits is followed up to them: at 120 degrees with a limit of
    // 100 the angle stays at 100. If on, it eases back to the front. A detected target out of
    // range is passed over either way, unless it ignores the angle.
    bool cancelTrackOutOfAngle = true;
    bool considerHeadAnimationForward = false;
    // From x to y, both included; wanted angles are compared after wrapping to -180..180.
    Vector2 horizontalAngleLimit{-100, 100}, verticalAngleLimit{-80, 80};
    std::vector<std::string> animatorIgnoreTags{"Attack", "LockMovement", "CustomAction", "IsEquipping",
                                                "IgnoreHeadtrack"};
    float updateTargetInteraction = 1;  // s between checks for the nearest target
    std::uint32_t obstacleLayer = 1;
    std::vector<std::string> tagsToDetect{"LookAt"};

    /// Angles passed on to the animator's controller.
    struct Published {
        bool IsOn = false;
        std::string Horizontal, Vertical;

        DESCRIBED(Published)
    };
    // Worked out only while there is a main camera, as is relativeLookAngle.
    Published desiredLookAngle{false, "HorizontalLookAngle", "VerticalLookAngle"};  // the camera's direction
    Published currentLookAngle{false, "CurrentHorizontalLookAngle", "CurrentVerticalLookAngle"};
    Published relativeLookAngle{false, "HorizontalLookAngleRelative", "VerticalLookAngleRelative"};

protected:
    void OnStart() override;

private:
    float Smooth() const;
    bool IsHeadTrackBlocked() const;
    bool CanLookConditions();
    bool IgnoreHeadTrack() const;
    bool TrySetLookDirection();
    void SmoothValuesByCurrentState(Vector2 angle);
    void SmoothValues(float headWeight, float bodyWeight, float x, float y);
    Vector2 GetTargetAngle(Vector3 direction) const;
    bool IsTargetOnValidRange(Vector3 direction) const;
    Vector3 CalculateLookPoint();
    Vector3 CurrentLookPosition() const;
    void SetCurrentLookPosition(Vector3 point);
    void SetLookAtPosition(Vector3 point, float headWeight, float spineWeight);
    void UpdateAngles();
    void Publish(const Published& names, Vector2 angle);

    void DetectTarget(HeadLookTarget* target);
    void LostTarget(HeadLookTarget* target);
    void SortTargets();
    bool CanLookAtTarget(const HeadLookTarget* target) const;
    void TryStartLookAtTarget(HeadLookTarget* target);
    void TryStopLookAtCurrentTarget();

    Ref<Animator> _animator;
    IAnimatorStateInfoController* _animatorStateInfo = nullptr;
    Ref<Transform> _cameraMain, _head, _forwardReference, _simpleTarget;
    // Not owned, and collected once in OnStart, so the bones must outlive their use here.
    std::vector<Transform*> _spine;  // from the hips up
    // One for each bone of _spine, at the same index.
    std::vector<Quaternion> _spineCache;
    Quaternion _cachedHeadRotation{1, 0, 0, 0};
    float _headHeight = 0;
    Delegate<bool()> _isActiveHeadTrack;
    bool _isInitialized = false, _freezeLookPoint = false, _ignoreSmooth = false, _alwaysFollowCamera = false;

    // Holds no target twice. Nearest first as of the last sort, with later arrivals at the end.
    std::vector<Ref<HeadLookTarget>> _detectedTargets;
    // The first is the one to look at if it can be seen. The second got the last enter event,
    // which is how a change of target is noticed.
    Ref<HeadLookTarget> _currentLookTarget, _lastLookTarget;
    float _interaction = 0;  // s since the targets were last sorted
    Vector3 _temporaryLookPoint{0};
    float _temporaryLookTime = 0;  // s left

    Vector3 _desiredLookDirection{0};
    // Horizontal, then vertical, already eased and clamped.
    float _yRotation = 0, _xRotation = 0;
    float _currentHeadWeight = 0, _currentBodyWeight = 0;
    // Local to the body. The second stops following the first while the point is frozen.
    Vector3 _currentLocalLookPosition{0}, _lastLocalLookPosition{0};
    Vector2 _offsetSpine{0}, _offsetHead{0};
    Vector2 _desiredLookAngle{0}, _currentLookAngle{0}, _relativeLookAngle{0};

    DESCRIBED(HeadTrack)
};

}  // namespace game
