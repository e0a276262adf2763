/*
 * Keeps health bars and name tags in step with the objects that own them, and the player's own bar
 * in step with his state. Health objects pass through two queues that ManageEnemyHealthAsync
 * empties bit by bit, while names are added and removed at once. That work runs from Initialize to
 * Dispose. Enable and Disable govern just the visible part: the player's listeners, the spawn
 * listener and the per-frame positions. Both maps mirror the collections in the view model, so an
 * entry must enter and leave the two together.
 */
#include <deque>
#include <map>
#include <stdexcept>

#include "engine/base/Errors.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/common/Binding.h"
#include "game/common/CameraUtility.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/mediators/ViewMediator.h"
#include "game/ui/binding/IView.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/health/HealthBarConfiguration.h"
#include "game/ui/health/HealthBarSetPopupViewModel.h"
#include "game/ui/health/IHealthObject.h"
#include "game/ui/nicknames/INicknameObject.h"
#include "game/ui/nicknames/NicknameConfiguration.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

/// Adds or removes one bar per frame, even while nobody sees them.
class HealthBarSetViewMediator final : public AlsoImplements<ViewMediator, IInitializable, IDisposable> {
public:
    HealthBarSetViewMediator(IWindowProvider* windowProvider, IComponentViewFactory* componentViewFactory,
                             IPlayerProvider* playerProvider, IConfigProviderService* configProvider,
                             IHealthObjectProvider* healthObjectProvider,
                             INicknameObjectProvider* nicknameObjectProvider,
                             INicknameObjectConfigurations* nicknameObjectConfigurations,
                             ISafeHouseStatusProvider* safeHouseStatusProvider)
        : _windowProvider(windowProvider),
          _componentViewFactory(componentViewFactory),
          _playerProvider(playerProvider),
          _configProvider(configProvider),
          _healthObjectProvider(healthObjectProvider),
          _nicknameObjectProvider(nicknameObjectProvider),
          _nicknameObjectConfigurations(nicknameObjectConfigurations),
          _safeHouseStatusProvider(safeHouseStatusProvider) {}

    void Initialize() override {
        // The loop first waits for the next update, so it doesn't touch _viewModel before the
        // lines below have set it.
        ManageEnemyHealthAsync(_npcManageTokenSource.Token()).Forget();
        constexpr int PrewarmPoolAmount = 20;
        _componentViewFactory->PrewarmPool<HealthBarViewModel>(PrewarmPoolAmount, true);
        _componentViewFactory->PrewarmPool<NicknameViewModel>(PrewarmPoolAmount, true);
        _viewModel = _windowProvider->GetPopup<HealthBarSetPopupViewModel>(true);
        Follow(*_viewModel);

        auto& objects = _healthObjectProvider->ObjectsWithHealth();
        _listeners.Add(objects.OnAdd().Subscribe(
            {this, [this](std::size_t, const HealthObject& added) { _objectToAdd.push_back(added); }}));
        const auto onRemove = [this](std::size_t, const HealthObject& removed) {
            // A bar that was never shown needs no removal.
            if (std::erase(_objectToAdd, removed) == 0) _objectToRemove.push_back(removed);
        };
        // An object added and removed before its turn leaves the first queue and never enters the
        // second, so no bar is built for it.
        _listeners.Add(objects.OnRemove().Subscribe({this, onRemove}));
        auto& names = _nicknameObjectProvider->ObjectSet();
        _listeners.Add(names.OnAdd().Subscribe({this, [this](std::size_t, const Nickname& added) { AddNick(added); }}));
        const auto onNameRemove = [this](std::size_t, const Nickname& removed) {
            Remove(_nickObjects, _viewModel->NicknameSet, removed);
        };
        _listeners.Add(names.OnRemove().Subscribe({this, onNameRemove}));
        _listeners.Add(_safeHouseStatusProvider->IsInSafeHouse().Subscribe(
            {this, [this](bool isInside) { _viewModel->IsPlayerHealthBarInvisible.SetValue(isInside); }}));
        // The view model gets a pointer and not a copy, so the settings must outlive it. The same
        // holds for the configuration of the other bars.
        _viewModel->PlayerHealthBarViewModel->Configuration.SetValue(&Settings().player);
    }
    void Enable() override {
        // Ends an earlier EnableAsync that may still be waiting for a player; otherwise two of
        // them could go on to show the popup. A cancelled source stays cancelled, hence the new
        // one.
        _tokenSource.Cancel();
        _tokenSource = CancellationSource();
        EnableAsync(_tokenSource.Token()).Forget();
    }
    // Cancelling matters when no player has come yet: EnableAsync would otherwise show the popup
    // after it was closed. Queues, bars and names are left alone and keep changing while hidden.
    void Disable() override {
        _playerListeners.Clear();
        _tokenSource.Cancel();
        _spawnListener.End();
        _frameListener.End();
    }
    void Dispose() override {
        _playerListeners.Clear();
        _listeners.Clear();
        // The one place that stops ManageEnemyHealthAsync; Disable leaves it running.
        _npcManageTokenSource.Cancel();
        Disable();
    }

private:
    using HealthObject = std::shared_ptr<IHealthObject>;
    using Nickname = std::shared_ptr<INicknameObject>;

    const HealthBarSettings& Settings() const { return *_configProvider->Get<HealthBarSettings>(); }

    Task<> EnableAsync(CancellationToken token) {
        const Ref<IUnit> player = co_await _playerProvider->GetPlayerAsync(token);
        // The wait may end with a player although Disable was called meanwhile; nothing below may
        // run then.
        token.ThrowIfCancelled();
        // The player who is already there is handled directly, and the subscription then takes
        // care of later spawns.
        SpawnPlayerHealthBar(player.Get());
        _spawnListener =
            _playerProvider->OnSpawnPlayer().Subscribe({this, &HealthBarSetViewMediator::SpawnPlayerHealthBar});
        _viewModel->Show().Execute(nullptr);
        _camera = CameraUtility::Main();
        _frameListener = Canvas::WillDraw().Subscribe({this, &HealthBarSetViewMediator::OnWillRenderCanvases});
    }

    void SpawnPlayerHealthBar(IUnit* player) {
        // The listeners below hold a raw pointer to their player, so those of the former one must
        // go first; his health would otherwise still be written to the bar.
        _playerListeners.Clear();
        _playerListeners.Add(player->State()->Health().Subscribe(
            {this, [this, player](int) {
                 _viewModel->PlayerHealthBarViewModel->Health.SetValue(player->State()->HealthNormalized());
                 SetDanger(*player);
             }}));
        // Danger depends on health and on battle, so a change of either one works it out again.
        _playerListeners.Add(
            player->State()->InBattle().SubscribeToChanges({this, [this, player](bool) { SetDanger(*player); }}));
        // Bars built earlier still refer to the former player's transform.
        for (const auto& bar : _viewModel->Units.Items()) bar->PlayerTransform.SetValue(player->Body()->Transform());
    }
    void SetDanger(const IUnit& player) {
        // Both conditions must hold. With a threshold of 0.3, a health of 0.3 in battle is danger,
        // 0.31 is not, and 0.1 outside battle is not either.
        _viewModel->IsDanger.SetValue(player.State()->InBattle().Value() &&
                                      player.State()->HealthNormalized() <=
                                          Settings().player.LowHealthAnimation.HealthCondition);
    }

    // ---- bars and names

    Task<> ManageEnemyHealthAsync(CancellationToken token) {
        // One round handles at most one addition and one removal, which spreads the cost: 30
        // objects that appear together take at least 30 frames to get their bars.
        while (true) {
            co_await NextUpdate{token};
            if (!_objectToAdd.empty()) {
                // A bar needs the player's transform. Removals wait here too, but an object still
                // queued can be taken out by the listener in the meantime.
                const Ref<IUnit> player = co_await _playerProvider->GetPlayerAsync(token);
                if (_objectToAdd.empty()) continue;  // removed again while there was no player
                // Copied, not referenced, because pop_front destroys the queue's own element.
                const HealthObject added = _objectToAdd.front();
                _objectToAdd.pop_front();
                AddHealthObject(added, *player);
            }
            if (!_objectToRemove.empty()) {
                const HealthObject removed = _objectToRemove.front();
                _objectToRemove.pop_front();
                Remove(_healthObjects, _viewModel->Units, removed);
            }
        }
    }

    void AddHealthObject(const HealthObject& healthObject, const IUnit& player) {
        // A second bar would replace the first in the map, and the first could then no longer be
        // removed from Units.
        if (_healthObjects.contains(healthObject)) return;
        auto bar = MakeShared<HealthBarViewModel>();
        IHealthObject* of = healthObject.get();
        // Raw pointers, because the object stores this listener: a shared pointer to the object in
        // it would keep the object alive through itself.
        const auto onHealth = [bar = bar.get(), of](float health) {
            // 30 of 120 gives 0.25. The maximum is read when health changes, so a new maximum
            // alone doesn't move the bar.
            bar->NormalizedHealth.SetValue(health / of->MaxHealth().Value());
        };
        of->StoreListener(of->CurrentHealth().Subscribe({bar.get(), onHealth}));
        Copy(*of, of->IsInvisible(), bar->IsInvisible, *bar);
        Copy(*of, of->IsActive(), bar->IsHealthBarVisible, *bar);
        Copy(*of, of->Position(), bar->Position, *bar);
        bar->Configuration.SetValue(&ConfigurationOf(*of));
        bar->PlayerTransform.SetValue(player.Body()->Transform());
        _healthObjects[healthObject] = bar;
        // The bar joins the collection after its values are set, so whoever reacts to the addition
        // finds them in place.
        _viewModel->Units.Add(bar);
        bar->Init.Execute(of->Position().Value(), _camera.Get());
    }
    const HealthBarConfiguration& ConfigurationOf(const IHealthObject& healthObject) const {
        switch (healthObject.Kind()) {
            case HealthObjectKind::Unit:
                return Settings().enemy;
            case HealthObjectKind::Vehicle:
                return Settings().car;
            case HealthObjectKind::Barrel:
                return Settings().barrel;
        }
        // A new kind needs a case above. The exception would leave ManageEnemyHealthAsync and end
        // its loop, so no bar would be added or removed after it.
        throw ArgumentOutOfRangeError("healthObject");
    }

    void AddNick(const Nickname& nick) {
        // A name skipped here isn't in the map, and Remove later ignores it.
        if (nick->IsPlayer() && !_nicknameObjectConfigurations->ShowPlayerName()) return;
        if (_nickObjects.contains(nick)) return;
        auto tag = MakeShared<NicknameViewModel>();
        Copy(*nick, nick->IsInvisible(), tag->IsInvisible, *tag);
        Copy(*nick, nick->Nickname(), tag->Nickname, *tag);
        Copy(*nick, nick->Position(), tag->Position, *tag);
        // Unlike a bar, a name doesn't wait for a player; without one the transform stays unset.
        if (const IUnit* player = _playerProvider->Player()) tag->PlayerTransform.SetValue(player->Body()->Transform());
        _nickObjects[nick] = tag;
        _viewModel->NicknameSet.Add(tag);
        tag->Init.Execute(nick->Position().Value(), _camera.Get());
    }

    /// Copies values for as long as both exist.
    template <class Object, class T>
    static void Copy(Object& object, IReadOnlyReactiveProperty<T>& from, ReactiveProperty<T>& to, Lifetime& model) {
        // The target is captured by reference and must therefore belong to the model whose
        // lifetime bounds the listener.
        object.StoreListener(from.Subscribe({&model, [&to](const T& value) { to.SetValue(value); }}));
    }
    template <class Object, class Model> static void Remove(std::map<Object, std::shared_ptr<Model>>& known,
                                                            ReactiveCollection<std::shared_ptr<Model>>& shown,
                                                            const Object& object) {
        const auto found = known.find(object);
        if (found == known.end()) return;
        // Goes before the erase, which destroys the map's pointer and makes the iterator invalid.
        shown.Remove(found->second);
        known.erase(found);
    }

    // Moves all known bars and names just before the canvases are drawn, including those that are
    // marked invisible.
    void OnWillRenderCanvases() {
        if (!_camera) return;
        for (const auto& [object, bar] : _healthObjects) bar->UpdatePosition.Execute(_camera.Get());
        for (const auto& [object, tag] : _nickObjects) tag->UpdatePosition.Execute(_camera.Get());
    }

    IWindowProvider* _windowProvider;
    IComponentViewFactory* _componentViewFactory;
    IPlayerProvider* _playerProvider;
    IConfigProviderService* _configProvider;
    IHealthObjectProvider* _healthObjectProvider;
    INicknameObjectProvider* _nicknameObjectProvider;
    INicknameObjectConfigurations* _nicknameObjectConfigurations;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    // Waiting for their turn in ManageEnemyHealthAsync, oldest first.
    std::deque<HealthObject> _objectToAdd, _objectToRemove;
    Subscriptions _listeners, _playerListeners;
    Subscription _spawnListener, _frameListener;  // while it is shown
    std::map<HealthObject, std::shared_ptr<HealthBarViewModel>> _healthObjects;
    std::map<Nickname, std::shared_ptr<NicknameViewModel>> _nickObjects;
    HealthBarSetPopupViewModel* _viewModel = nullptr;
    // Empty until EnableAsync has found it, so it is checked before positions are updated; looked
    // up again on each showing.
    Ref<Camera> _camera;
    // The first is renewed on each Enable; the second lasts as long as the mediator.
    CancellationSource _tokenSource, _npcManageTokenSource;
};

}  // namespace

BINDING(HealthBarSetViewMediator) { builder.BindInterfacesTo<HealthBarSetViewMediator>(); }

}  // namespace game
