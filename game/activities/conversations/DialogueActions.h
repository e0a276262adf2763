#pragma once
#include <vector>

#include "engine/base/Lifetime.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "engine/scene/Transform.h"
#include "game/activities/conversations/IConversationService.h"

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

class IPlayerProvider;
class IUnit;
struct IWindowViewModelBase;

/// One step in starting or ending a conversation with somebody.
class DialogueAction : public Lifetime {
public:
    virtual ~DialogueAction() = default;
    virtual void OnInitialize(IObjectResolver& container);
    virtual void InitializeUnit(IUnit*) {}  // the person being talked to
    virtual Task<> InvokeAsync(CancellationToken token) = 0;

protected:
    IUnit* Player() const;

private:
    IPlayerProvider* _playerProvider = nullptr;
};

/// Shows or hides the whole user interface; while it is hidden, the player can't move.
class SetActiveUi final : public DialogueAction {
public:
    bool ActivateUI = false;

    void OnInitialize(IObjectResolver& container) override;
    Task<> InvokeAsync(CancellationToken token) override;

private:
    std::vector<IWindowViewModelBase*> _screens;
};

class ShowConversationAction final : public DialogueAction {
public:
    ConversationId BaseConversationId;
    ConversationId HasAcceptedMissionConversationId;  // used instead if a mission is accepted

    void OnInitialize(IObjectResolver& container) override;
    Task<> InvokeAsync(CancellationToken token) override;

private:
    IConversationService* _conversationService = nullptr;
};

/// Puts the player in front of somebody, whatever he is doing.
class TeleportPlayerToTargetAction final : public DialogueAction {
public:
    Ref<Transform> targetObject;
    float distanceToObject = 0;

    void InitializeUnit(IUnit* unit) override;
    Task<> InvokeAsync(CancellationToken token) override;
};

class TurnInfluencerToTargetAction final : public DialogueAction {
public:
    Ref<Transform> targetObject;
    float duration = 0;  // s

    void InitializeUnit(IUnit* unit) override;
    Task<> InvokeAsync(CancellationToken token) override;
};

class TurnToInfluencerAction final : public DialogueAction {
public:
    Ref<Transform> rotatedObject;
    float duration = 0;  // s

    void InitializeUnit(IUnit* unit) override;
    Task<> InvokeAsync(CancellationToken token) override;
};

/// Places the camera so that it shows both speakers.
struct SetCameraToDialogueAction {
    Ref<Transform> interactableObjectAnchor;
    Vector3 cameraOffset{3, 3, 0};
    Vector3 lookAtOffset{0, 1, 0};
    float rotationOffset = 10;  // degrees

    void InitializeUnit(IUnit* unit);
    static Vector3 MiddleAnchor(Vector3 a, Vector3 b) { return (a + b) * 0.5f; }
    Vector3 DirectionToInteractableObject(Vector3 bodyPosition) const;  // horizontal
    Quaternion OffsetRotation(Vector3 bodyPosition) const;
    Vector3 CameraPosition(Vector3 bodyPosition) const;
    Vector3 CameraTargetPosition(Vector3 bodyPosition) const;
};

}  // namespace game
