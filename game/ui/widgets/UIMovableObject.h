#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/widgets/CurveData.h"

namespace game {

enum class MoveMethod { Lerp = 0, MoveToWards = 1 };
DESCRIBE_ENUM(MoveMethod, Lerp, MoveToWards)
enum class MoveType { Linear = 0, Curve = 1 };
DESCRIBE_ENUM(MoveType, Linear, Curve)

/// Something that flies across the screen, like a coin to its counter. Positions are in pixels.
class UIMovableObject : public Component {
public:
    MoveMethod moveMethod = MoveMethod::Lerp;
    float minDistance = 1;  // closer than this, it has arrived

    /// Flies to a fixed place, or to a target that may move.
    void Create(Vector2 start, Vector2 final, float duration, const CurveData* curve = nullptr);
    void Create(Vector2 start, Transform* target, float duration, const CurveData* curve = nullptr);
    void Move(float share);
    bool IsFinish() const;
    Vector2 FinalPosition() const { return _target ? Vector2(_target->Position()) : _finalPosition; }
    Event<>& StartMove() { return _startMove; }
    Event<>& StopMove() { return _stopMove; }
    void StartMovement() { _startMove(); }
    void StopMovement() { _stopMove(); }

private:
    Vector2 Place() const { return Vector2(GetTransform().Position()); }
    void SetPlace(Vector2 place);

    Vector2 _startPosition{0}, _finalPosition{0};
    Ref<Transform> _target;
    const CurveData* _curve = nullptr;
    int _axis = 0;                // 1: it flies mainly sideways
    float _moveTowardsSpeed = 0;  // pixels per second
    Event<> _startMove, _stopMove;
    DESCRIBED(UIMovableObject)
};

/// Makes such objects and sends them to a place.
class UIMoveObjectToPointController : public Component {
public:
    bool targetIsStatis = true;  // aims at the target's initial place
    Ref<Transform> target;
    Ref<Transform> parentContainer;
    const UIMovableObject* prefab = nullptr;
    bool isRandomMoveDuration = false;
    float staticMoveDuration = 1;      // s
    Vector2 randomMoveDuration{1, 1};  // picked from this range
    bool destroyOnFinish = true;
    bool authoStartMovement = true;
    MoveType moveType = MoveType::Linear;
    bool randomCurves = false;
    const CurvesData* curves = nullptr;
    const CurveData* curve = nullptr;

    UIMovableObject* CreateMovableObject(Vector2 startPosition) {
        return CreateMovableObject(startPosition, target.Get());
    }
    UIMovableObject* CreateMovableObject(Vector2 startPosition, Transform* to);

private:
    Routine Fly(Ref<UIMovableObject> object, float duration);
    DESCRIBED(UIMoveObjectToPointController)
};

}  // namespace game
