#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Waits.h"
#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/common/Binding.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/ui/indicators/IScreenSpaceIndicatorsFactory.h"
#include "game/ui/indicators/IndicatorsPopupViewModel.h"
#include "game/ui/map/IMapStorage.h"
#include "game/ui/map/MapViewModels.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/state/IUnitState.h"
#include "game/world/navigation/IFootNavigationService.h"
#include "game/world/points/PointsOfInterest.h"

namespace game {
namespace {

/// The services that show points of interest.
struct Presenters {
    IScreenSpaceIndicatorsFactory* Indicators;
    IMapIconFactory* MapIcons;
    IMapAreaFactory* MapAreas;
    IOutpostExpandedConfigurationSet* Outposts;
    IAssetDatabase* Assets;
    IGameObjectFactory* Objects;
    IConfigProviderService* Configs;
    IWorldSpriteFactory* Sprites;
    std::vector<INavigationMarkerStorage*> Markers;  // may be empty

    void Link(const std::shared_ptr<MapIconViewModel>& icon) const {
        for (INavigationMarkerStorage* markers : Markers) markers->LinkIconToMissionMarker(icon);
    }
    void Unlink(const std::shared_ptr<MapIconViewModel>& icon) const {
        for (INavigationMarkerStorage* markers : Markers) markers->UnlinkMissionMarkerIcon(icon);
    }
};

/// Shows one point and keeps it up to date.
template <class Point> class PointMediator : public Lifetime, public IPointOfInterestMediator {
public:
    PointMediator(Point& point, const Presenters& by) : _point(point), By(by) {}

protected:
    Vector3 Position() const { return _point.PositionProvider().Position(); }
    virtual void Move(Vector3 position) = 0;
    /// Starts following the point, if it can move at all.
    void FollowPosition() {
        if (!_point.PositionProvider().IsDynamic()) return;
        _routine = UpdatePointPosition();
        _routine.Start(*this);
    }
    void StopFollowing() { _routine.Stop(); }

    Point& _point;
    const Presenters& By;
    Subscription Updates;

private:
    Routine UpdatePointPosition() {
        while (true) {
            Move(Position());
            co_await NextFrame{};
        }
    }
    Routine _routine;
};

class MissionPointOfInterestMediator final : public PointMediator<MissionPointOfInterest> {
public:
    using PointMediator::PointMediator;
    void Activate() override {
        Updates = _point.OnUpdate.Subscribe({this, &MissionPointOfInterestMediator::UpdatePoint});
        _indicator = By.Indicators->Create(&_point);
        _icon = By.MapIcons->Create(Position(), _point.MapIconType);
        _indicator->IsHide.SetAndNotify(!_point.IsVisible());
        _icon->IsHide.SetValue(!_point.IsVisible());
        if (_point.ShowNavigation) By.Link(_icon);
        FollowPosition();
    }
    void Deactivate() override {
        Updates.End();
        StopFollowing();
        By.Indicators->Destroy(_indicator);
        By.Unlink(_icon);
        By.MapIcons->Destroy(_icon);
    }

private:
    void UpdatePoint() {
        _indicator->IsHide.SetValue(!_point.IsVisible());
        _icon->IsHide.SetValue(!_point.IsVisible());
    }
    void Move(Vector3 position) override {
        _indicator->Position.SetValue(position);
        _icon->WorldPosition.SetValue(position);
    }
    std::shared_ptr<SimpleIndicatorViewModel> _indicator;
    std::shared_ptr<MapIconViewModel> _icon;
};

class MissionAreaOfInterestMediator final : public PointMediator<MissionAreaOfInterest> {
public:
    using PointMediator::PointMediator;
    void Activate() override {
        Updates = _point.OnUpdate.Subscribe({this, &MissionAreaOfInterestMediator::UpdateArea});
        _area = By.MapAreas->Create(Position(), _point.AreaType, _point.Radius);
        UpdateArea();
        FollowPosition();
    }
    void Deactivate() override {
        Updates.End();
        StopFollowing();
        By.MapAreas->Destroy(_area);
    }

private:
    void UpdateArea() { _area->IsHide.SetValue(!_point.IsVisible()); }
    void Move(Vector3 position) override { _area->WorldPosition = position; }
    std::shared_ptr<MapAreaViewModel> _area;
};

class MissionObjectPointOfInterestMediator final : public PointMediator<MissionObjectPointOfInterest> {
public:
    using PointMediator::PointMediator;
    void Activate() override {
        if (_point.AssetId.IsMissing()) return;
        Updates = _point.OnUpdate.Subscribe({this, &MissionObjectPointOfInterestMediator::UpdatePoint});
        _marker = By.Objects->Instantiate(By.Assets->GetGameObject(_point.AssetId));
        FollowPosition();
        UpdatePoint();
    }
    void Deactivate() override {
        Updates.End();
        StopFollowing();
        By.Objects->Destroy(_marker.Get());
    }

private:
    void UpdatePoint() {
        if (_marker) _marker->SetActive(_point.IsVisible());
    }
    void Move(Vector3 position) override {
        if (_marker) _marker->GetTransform().SetPosition(position);
    }
    Ref<SceneObject> _marker;
};

/// The sign at the screen's edge is only for enemies near the player; the one on the map is for all.
class EnemyPointOfInterestMediator final : public PointMediator<EnemyPointOfInterest> {
public:
    using PointMediator::PointMediator;
    void Activate() override {
        Updates = _point.OnUpdate.Subscribe({this, &EnemyPointOfInterestMediator::UpdatePoint});
        _indicator = By.Indicators->Create(&_point);
        _indicator->IsHide.SetValue(true);
        _icon = By.MapIcons->Create(Position(), MapIconType::Enemy);
        UpdatePoint();
        FollowPosition();
    }
    void Deactivate() override {
        Updates.End();
        StopFollowing();
        By.Indicators->Destroy(_indicator);
        By.MapIcons->Destroy(_icon);
    }

private:
    void UpdatePoint() { _icon->IsHide.SetValue(!_point.IsVisible()); }
    void Move(Vector3 position) override {
        _indicator->Position.SetValue(position);
        _icon->WorldPosition.SetValue(position);
        const bool isNear = _point.Player != nullptr && _point.IsVisible() &&
                            Distance(position, _point.Player->Body()->Position()) < _point.ShowIconDistance;
        _indicator->IsHide.SetValue(!isNear);
    }
    std::shared_ptr<SimpleIndicatorViewModel> _indicator;
    std::shared_ptr<MapIconViewModel> _icon;
};

class OutpostPointOfInterestMediator final : public PointMediator<OutpostPointOfInterest> {
public:
    using PointMediator::PointMediator;
    void Activate() override {
        Updates = _point.OnUpdate.Subscribe({this, &OutpostPointOfInterestMediator::UpdatePoint});
        _area = By.MapAreas->Create(Position(), MapAreaType::OutpostUnderAttack, _point.Radius);
        _icon = By.MapIcons->Create(Position(), MapIconType::Outpost);
        if (_point.ShowNavigation) By.Link(_icon);
        UpdatePoint();
    }
    void Deactivate() override {
        Updates.End();
        By.Unlink(_icon);
        By.MapIcons->Destroy(_icon);
        By.MapAreas->Destroy(_area);
    }

private:
    void UpdatePoint() {
        const bool isAttacked = _point.Status() == OutpostStatus::UnderAttack;
        _icon->IsHide.SetValue(!_point.IsVisible());
        _icon->Color.SetValue(By.Outposts->GetIconColor(_point.Status()));
        _icon->Behaviour.SetValue(isAttacked ? MapIconBehaviour::StickToBorder : MapIconBehaviour::Default);
        _area->IsHide.SetValue(!isAttacked || !_point.IsVisible());
    }
    void Move(Vector3) override {}
    std::shared_ptr<MapAreaViewModel> _area;
    std::shared_ptr<MapIconViewModel> _icon;
};

/// Signs over a unit's head, at the screen's edge and on the map.
template <class Point> class UnitSpriteMediator : public PointMediator<Point> {
protected:
    using PointMediator<Point>::PointMediator;
    void Show() {
        _indicator = this->By.Indicators->Create(&this->_point);
        _indicator->IsHide.SetAndNotify(false);
        _icon = this->By.MapIcons->Create(this->Position(), this->_point.Config.MapIconType);
        _icon->IsHide.SetValue(false);
        _sprite = this->By.Sprites->Create();
        this->FollowPosition();
    }
    void Clear() {
        this->StopFollowing();
        this->By.Indicators->Destroy(_indicator);
        this->By.Sprites->Destroy(_sprite);
        this->By.MapIcons->Destroy(_icon);
    }
    void SetSprite(UnitSpriteType type) {
        const UnitSpriteSettings* settings = this->By.Configs->template Get<UnitSpritesConfig>()->Get(type);
        if (settings == nullptr) return;
        _sprite->Sprite.SetValue(this->By.Assets->GetSprite(settings->SpriteId));
        _sprite->Scale.SetValue(settings->Scale);
    }
    void Move(Vector3 position) override {
        _indicator->Position.SetValue(position);
        _icon->WorldPosition.SetValue(position);
        _sprite->Position.SetValue(position);
    }
    std::shared_ptr<SimpleIndicatorViewModel> _indicator;
    std::shared_ptr<WorldSpriteViewModel> _sprite;

private:
    std::shared_ptr<MapIconViewModel> _icon;
};

class UnitWorldSpritePointOfInterestMediator final : public UnitSpriteMediator<UnitWorldSpritePointOfInterest> {
public:
    using UnitSpriteMediator::UnitSpriteMediator;
    void Activate() override {
        Show();
        const auto changed = [this](bool isPresent, IUnit*) { AttributeChanged(isPresent); };
        _attribute = _point.Config.Unit->State()->Attributes()->Subscribe(_point.Config.Attribute, {this, changed});
    }
    void Deactivate() override {
        _attribute.End();
        Clear();
    }

private:
    void AttributeChanged(bool isPresent) {
        _indicator->IsHide.SetValue(isPresent);
        SetSprite(isPresent ? _point.Config.SpriteTypeWhenAttributeIsPresent
                            : _point.Config.SpriteTypeWhenAttributeIsMissing);
    }
    Subscription _attribute;
};

class GenericUnitWorldSpritePointOfInterestMediator final
    : public UnitSpriteMediator<GenericUnitWorldSpritePointOfInterest> {
public:
    using UnitSpriteMediator::UnitSpriteMediator;
    void Activate() override {
        Show();
        IUnitSpriteTypeResolver& resolver = *_point.Config.UnitSpriteTypeResolver;
        ChangeSprite(resolver.IsVisible(), resolver.CurrentSpriteType());
        Updates = resolver.OnUpdateSpriteType().Subscribe(
            {this, &GenericUnitWorldSpritePointOfInterestMediator::ChangeSprite});
    }
    void Deactivate() override {
        Updates.End();
        _point.Config.UnitSpriteTypeResolver->Dispose();
        Clear();
    }

private:
    void ChangeSprite(bool isVisible, UnitSpriteType type) {
        _indicator->IsHide.SetValue(!isVisible);
        _sprite->IsHidden.SetValue(!isVisible);
        SetSprite(type);
    }
};

class PointOfInterestMediatorFactory final : public Implements<IPointOfInterestMediatorFactory> {
public:
    PointOfInterestMediatorFactory(IScreenSpaceIndicatorsFactory* indicators, IMapIconFactory* mapIcons,
                                   IMapAreaFactory* mapAreas, IOutpostExpandedConfigurationSet* outposts,
                                   IAssetDatabase* assets, IGameObjectFactory* objects, IConfigProviderService* configs,
                                   IWorldSpriteFactory* sprites, std::vector<INavigationMarkerStorage*> markers)
        : _presenters{indicators, mapIcons, mapAreas, outposts, assets, objects, configs, sprites, std::move(markers)} {
    }

    std::shared_ptr<IPointOfInterestMediator> Create(IPointOfInterest* pointOfInterest) override {
        std::shared_ptr<IPointOfInterestMediator> mediator;
        TryMake<MissionPointOfInterestMediator, MissionPointOfInterest>(pointOfInterest, mediator);
        TryMake<MissionAreaOfInterestMediator, MissionAreaOfInterest>(pointOfInterest, mediator);
        TryMake<MissionObjectPointOfInterestMediator, MissionObjectPointOfInterest>(pointOfInterest, mediator);
        TryMake<EnemyPointOfInterestMediator, EnemyPointOfInterest>(pointOfInterest, mediator);
        TryMake<OutpostPointOfInterestMediator, OutpostPointOfInterest>(pointOfInterest, mediator);
        TryMake<UnitWorldSpritePointOfInterestMediator, UnitWorldSpritePointOfInterest>(pointOfInterest, mediator);
        TryMake<GenericUnitWorldSpritePointOfInterestMediator, GenericUnitWorldSpritePointOfInterest>(pointOfInterest,
                                                                                                      mediator);
        if (mediator == nullptr) throw ArgumentOutOfRangeError("pointOfInterest");
        return mediator;
    }

private:
    template <class Mediator, class Point>
    void TryMake(IPointOfInterest* point, std::shared_ptr<IPointOfInterestMediator>& mediator) const {
        auto* own = dynamic_cast<Point*>(point);
        if (mediator == nullptr && own != nullptr) mediator = MakeShared<Mediator>(*own, _presenters);
    }
    Presenters _presenters;
};

}  // namespace

BINDING(PointOfInterestMediatorFactory) { builder.BindInterfacesTo<PointOfInterestMediatorFactory>(); }

}  // namespace game
