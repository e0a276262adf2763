#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "game/common/SignalBus.h"
#include "game/common/input/IInputService.h"
#include "game/common/input/InputActionId.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/units/DetectVehicleSignal.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/interactions/IInteractableOffer.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicleAvailableService.h"
#include "game/vehicles/boarding/IVehicleDetector.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "tests/game/WholeGameTest.h"
#include "tests/game/fakes/TestVehicle.h"

namespace game {
namespace {

struct Offer : Component, IInteractableOffer {
    std::shared_ptr<const IPrice> Price() const override {
        return std::make_shared<ResourcePrice>(std::vector<std::shared_ptr<IResource>>{std::make_shared<Cash>(5)});
    }
    std::shared_ptr<IContent> Content() const override { return std::make_shared<VehicleContent>(); }
    void Claim(Transform*, IGameEventTrackSystem*, SignalBus&) override {}
};

struct VehicleDetectorTest : WholeGameTest, Lifetime {
    void SetUp() override {
        WholeGameTest::SetUp();
        player = Query::Game().Resolve<IPlayerProvider>()->Player();
        player->Body()->Transform()->SetPosition({-40, 0, -40});
        detector = player->VehicleDetector();
        signals = Query::Game().Resolve<SignalBus>();
        signals->Subscribe<DetectVehicleSignal>({this, [this](const DetectVehicleSignal& signal) { last = signal; }});
        detector->OnRequestToSit().Add({this, [this] { ++requests; }});
        Step(10);
    }
    TestVehicle& Place(float aside, bool isFree = true) {
        SceneObject* object = SceneObject::Create("Car", nullptr, false);
        object->SetTag("Vehicle");
        object->SetLayer(static_cast<int>(Layer::Car));
        object->Add<BoxCollider>();
        object->Add<Offer>();
        auto* vehicle = object->Add<TestVehicle>();
        vehicle->Free = isFree;
        vehicle->SetPosition(player->Body()->Position() + Vector3(aside, 1, 0));
        object->SetActive(true);
        Step(5);
        return *vehicle;
    }
    void Press() {
        IInputActionControl* button = Query::Game().Resolve<IInputService>()->GetState(InputActionId::LeaveVehicle);
        button->SetState(ButtonState::Press);
        button->SetState(ButtonState::Release);
    }
    IInteractableOffer* FirstOffer() {
        return Query::Game().Resolve<IInteractableOfferStorage>()->FirstAvailableInteractable().Value();
    }
    IUnit* player = nullptr;
    IVehicleDetector* detector = nullptr;
    SignalBus* signals = nullptr;
    DetectVehicleSignal last;
    int requests = 0;
};

TEST_F(VehicleDetectorTest, AsksForASeatInTheClosest) {
    Press();
    EXPECT_EQ(requests, 0) << "none is there";
    TestVehicle& far = Place(2.5f);
    TestVehicle& near = Place(-1.5f);
    EXPECT_EQ(last.Vehicle, &near);
    EXPECT_TRUE(last.HasAnyVehicleAround);
    Press();
    EXPECT_EQ(requests, 1);
    EXPECT_EQ(detector->ClosestVehicle(), &near);
    near.SetCanDrive(false);
    Press();
    EXPECT_EQ(detector->ClosestVehicle(), &far);
    signals->Fire(CarExplosionSignal{&far});
    EXPECT_FALSE(last.HasAnyVehicleAround);
    Press();
    EXPECT_EQ(requests, 2);
    EXPECT_EQ(detector->ClosestVehicle(), nullptr);
    EXPECT_EQ(detector->LastClosestVehicle(), &far);
}

TEST_F(VehicleDetectorTest, PaidOnesAreOffered) {
    TestVehicle& paid = Place(2, false);
    EXPECT_EQ(last.Vehicle, &paid);
    EXPECT_FALSE(last.HasAnyVehicleAround);
    EXPECT_EQ(FirstOffer(), paid.Object().Get<IInteractableOffer>());
    Press();
    EXPECT_EQ(requests, 0);
    detector->SelectPaidVehicle();
    EXPECT_EQ(detector->ClosestVehicle(), &paid);
    EXPECT_TRUE(last.HasAnyVehicleAround);
    player->Body()->Transform()->SetPosition({40, 0, -40});
    detector->RemoveAroundCars();
    EXPECT_EQ(FirstOffer(), nullptr);
    EXPECT_FALSE(last.HasAnyVehicleAround);
}

TEST_F(VehicleDetectorTest, ACarMadeAvailableIsFree) {
    TestVehicle& paid = Place(2, false);
    Query::Game().Resolve<IVehicleAvailableService>()->AddAvailableCar(&paid);
    Step(1);
    EXPECT_EQ(FirstOffer(), nullptr) << "nobody pays for his own car";
    Press();
    EXPECT_EQ(requests, 1);
    Query::Game().Resolve<IVehicleAvailableService>()->RemoveAvailableCar(&paid);
    Press();
    EXPECT_EQ(requests, 1);
}

TEST_F(VehicleDetectorTest, ASeatCanBeOrdered) {
    TestVehicle& vehicle = Place(30);
    UnitVehicleUtility::SitToVehicle(player, &vehicle, true);
    EXPECT_TRUE(player->State()->LockLeaveFromVehicle());
    EXPECT_FALSE(UnitVehicleUtility::TryLeaveVehicle(player)) << "it has no seat, so he is still outside";
}

}  // namespace
}  // namespace game
