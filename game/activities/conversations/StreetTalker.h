#pragma once
#include <memory>
#include <string>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/conversations/CarDodger.h"
#include "game/activities/conversations/ConversationId.h"
#include "game/common/Ids.h"

namespace engine {
class Animator;
}

namespace game {
using namespace engine;

class IConversationService;
class IHeroesSquadService;
class ICityCrowdStopAreaStorage;
class IInteractableButton;
class IInteractableButtonsService;
class IPlayerProvider;
class IPlayerTransformFollower;
class IPointOfInterestPositionProvider;
class IUnit;
class SceneGround;
struct IWindowProvider;

/// Somebody in the street whom the player can talk to, using a button that appears when he is near.
class StreetTalker : public Component {
public:
    void Construct(IPlayerProvider* playerProvider, IInteractableButtonsService* buttons,
                   IConversationService* conversations, ICityCrowdStopAreaStorage* crowd, IWindowProvider* windows,
                   IHeroesSquadService* squad, IPlayerTransformFollower* gameCamera);

protected:
    void OnUpdate() override;
    void OnDisabled() override { Offer(false); }

private:
    bool HasJoinedTeam() const;
    void Gesture();
    bool CanTalk(const IUnit& player) const;
    void Offer(bool isOffered);
    static Task<> Talk(Ref<StreetTalker> talker);
    Task<> TalkAsync();
    SceneGround ShowBoth(const IUnit& player) const;  // returns the ground to keep clear

    CharacterId character;  // leaves the street on joining the team
    CharacterId partner;    // the only hero who has these things to say
    ConversationId conversation;
    LocalizationId label;  // of the button
    float radius = 2.5f;   // m
    Ref<Animator> body;
    Ref<SceneObject> eye;  // a camera that shows both of them

    IPlayerProvider* _playerProvider = nullptr;
    IInteractableButtonsService* _buttons = nullptr;
    IConversationService* _conversations = nullptr;
    ICityCrowdStopAreaStorage* _crowd = nullptr;
    IWindowProvider* _windows = nullptr;
    IHeroesSquadService* _squad = nullptr;
    IPlayerTransformFollower* _gameCamera = nullptr;
    std::shared_ptr<IPointOfInterestPositionProvider> _buttonPlace;
    std::shared_ptr<IInteractableButton> _button;  // while on offer
    CarDodger _dodger;
    bool _isTalking = false;
    float _nextGesture = 0;  // game time

    DESCRIBED(StreetTalker)
};

}  // namespace game
