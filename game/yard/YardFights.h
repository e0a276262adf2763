#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"
#include "game/units/npc/NpcRole.h"

namespace game {
using namespace engine;

class IGlobalActivitiesProvider;
class INicknameObject;
class INicknameObjectFactory;
class INicknameObjectStorage;
class IPlayerProvider;
class IUnit;
class IUnitFactory;
class IUnitsDatabase;

struct YardPartner {
    std::string Preset;
    std::string Name;  // shown over his head
    NpcRole Role = NpcRole::Enemy;
    Vector3 Place{0};
    float Heading = 0;  // degrees

    DESCRIBED(YardPartner)
};

/// People to fight with. Anyone who dies comes back after a while, the hero included.
class YardFights : public Component {
public:
    void Construct(IUnitFactory* unitFactory, IUnitsDatabase* units, IPlayerProvider* playerProvider,
                   IGlobalActivitiesProvider* activities, INicknameObjectFactory* nicknameFactory,
                   INicknameObjectStorage* nicknames);

    std::vector<YardPartner> Partners;

protected:
    void OnStart() override;
    void OnDestroyed() override;

private:
    Task<> Begin();
    void Spawn(std::size_t partner);
    Task<> Replace(Ref<IUnit> dead, std::size_t partner);
    Task<> ReviveHero();

    IUnitFactory* _unitFactory = nullptr;  // none if the scene was opened without the game
    IUnitsDatabase* _units = nullptr;
    IPlayerProvider* _playerProvider = nullptr;
    IGlobalActivitiesProvider* _activities = nullptr;
    INicknameObjectFactory* _nicknameFactory = nullptr;
    INicknameObjectStorage* _nicknames = nullptr;
    std::vector<std::shared_ptr<INicknameObject>> _names;  // of the partners
    Vector3 _heroPlace{0};

    DESCRIBED(YardFights)
};

}  // namespace game
