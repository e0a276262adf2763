/*
 * A stress test that fills a cube of space with copies of one chosen object. TestStand makes a
 * floor if there is none, moves the player there, clears the last batch and creates the new one.
 * ClearAssets removes the copies on a button press, before each new batch and on a mission
 * restart. The amount, object and spacing are edited in the panel and read when the test starts.
 */
#include "engine/base/Ref.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/cheats/ICheatOptions.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/signals/Signals.h"

namespace game {
namespace {

/// Creates many copies of one object, far outside the city, to measure its cost.
class AssetsTestCheatOptions final : public Implements<ICheatOptions, IInitializable> {
public:
    AssetsTestCheatOptions(IAssetDatabase* assets, IGameObjectFactory* factory,
                           IPlayerRepositioningService* repositioning, SignalBus* signalBus)
        : _assets(assets), _factory(factory), _repositioning(repositioning), _signalBus(signalBus) {}
    void Initialize() override {
        _restarts = _signalBus->Listen<MissionRestartSignal>({this, &AssetsTestCheatOptions::ClearAssets});
    }
    void AddToPanel() override {
        CheatPage(CheatCategory::AssetsTest, this)
            .Value("AssetsAmountCubic", _assetsAmountCubic)
            .Choice("AssetId", _assetId,
                    [] {
                        return std::vector<std::string>{"Stand_Shooting", "Stand_Crown", "Stand_Dance", "Stand_Clown",
                                                        "Stand_Tornado"};
                    })
            .Value("AssetsSpawnDensity", _assetsSpawnDensity)
            .Button("TestStand", [this] { TestStand(); })
            .Button("ClearAssets", [this] { ClearAssets(); });
    }

private:
    static constexpr Vector3 TestPosition{0, 3.5f, 1000};

    void TestStand() {
        // The floor is made once and kept, as ClearAssets touches only the copies. It comes before
        // the player is moved, so that he has something to stand on.
        if (!_surface) {
            SceneObject* surface = SceneObject::Create("AssetsTestWalkingSurface");
            surface->SetLayer(static_cast<int>(Layer::Environment));
            surface->GetTransform().SetPosition({TestPosition.x, 0, TestPosition.z});
            surface->Add<BoxCollider>()->SetSize({100, 3, 100});
            _surface = surface;
        }
        _repositioning->MoveToPoint(TestPosition, Quaternion{1, 0, 0, 0});
        // Without this, a second press would add a batch on top of the first.
        ClearAssets();
        const SceneObject& asset = _assets->GetGameObject(GameObjectAssetId(_assetId));
        const int n = _assetsAmountCubic;
        // An amount of zero or less gives no passes, so the divisions below never see n as zero.
        for (int i = 0; i < n * n * n; ++i) {
            // Splits i into three base-n digits. With n = 7 there are 343 copies, and i = 50 gives
            // (1, 0, 1); at a density of 7 that copy stands at (7, 3.5, 1007).
            const Vector3 place{static_cast<float>(i % n), static_cast<float>(i / n % n),
                                static_cast<float>(i / n / n)};
            _copies.emplace_back(
                _factory->Instantiate(asset, TestPosition + place * _assetsSpawnDensity, Quaternion{1, 0, 0, 0}));
        }
    }
    void ClearAssets() {
        for (const Ref<SceneObject>& copy : _copies) {
            // A copy that is already gone tests false and is skipped.
            if (copy) _factory->Destroy(copy.Get());
        }
        _copies.clear();
    }

    IAssetDatabase* _assets;
    IGameObjectFactory* _factory;
    IPlayerRepositioningService* _repositioning;
    SignalBus* _signalBus;
    Subscription _restarts;
    int _assetsAmountCubic = 7;  // along each edge
    std::string _assetId = "Stand_Shooting";
    float _assetsSpawnDensity = 7;  // m between two of them
    Ref<SceneObject> _surface;
    std::vector<Ref<SceneObject>> _copies;
};

}  // namespace

BINDING(AssetsTestCheatOptions) { builder.BindInterfacesTo<AssetsTestCheatOptions>(); }

}  // namespace game
