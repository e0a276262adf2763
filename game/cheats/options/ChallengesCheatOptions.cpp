/*
 * Offers the challenges to developers: pick one by name, teleport to its launch point, switch its
 * stand on or off, see how many are completed, or play them all in turn. The panel works with
 * names, and Find turns a chosen name back into its configuration entry. TestAll drives the
 * automatic run, moving the player and awaiting Test for each challenge until the list ends,
 * something fails or StopTest is pressed.
 */
#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/container/Implements.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "game/activities/challenges/ChallengesConfigurations.h"
#include "game/activities/challenges/IChallengesService.h"
#include "game/activities/missions/IMission.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/cheats/ICheatOptions.h"
#include "game/common/Binding.h"
#include "game/common/pools/PoolableGameObject.h"
#include "game/metagame/progress/IChallengeProgressService.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {
namespace {

class ChallengesCheatOptions final : public Implements<ICheatOptions> {
public:
    ChallengesCheatOptions(ChallengesConfigurations* configurations, IChallengesService* challenges,
                           IChallengeProgressService* progress, IMissionFactory* missions, IPlayerProvider* players,
                           IPlayerRepositioningService* repositioning)
        : _configurations(*configurations),
          _challenges(challenges),
          _progress(progress),
          _missions(missions),
          _players(players),
          _repositioning(repositioning) {}
    void AddToPanel() override {
        // Both lists are built once here and copied into the lambdas below. The second holds just
        // the challenges with a launch point, since a stand is found by that point.
        const std::vector<std::string> names = Names(false), withStand = Names(true);
        if (!names.empty()) _selected = names.front();
        if (!withStand.empty()) _selectedStand = withStand.front();
        CheatPage(CheatCategory::Challenges, this)
            .Choice("SelectedChallenge", _selected, [names] { return names; })
            .Button("TeleportTo",
                    [this] {
                        if (const MissionDatabaseEntry* challenge = Find(_selected)) TeleportTo(*challenge);
                    })
            .Choice("SelectedStandIndicator", _selectedStand, [withStand] { return withStand; })
            .Value(
                "EnabledStand",
                [this] {
                    const SceneObject* stand = SelectedStand();
                    return stand != nullptr && stand->IsActive();
                },
                [this](bool isEnabled) {
                    if (SceneObject* stand = SelectedStand()) stand->SetActive(isEnabled);
                })
            .Shown("Progress", [this] { return Progress(); })
            .Button("StartAutoTest", [this] { TestAll().Forget(); })
            .Button("ResetProgress", [this] { _challenges->ResetAllAsync().Forget(); });
    }

private:
    // Also the projection Find uses, so the names shown and the names searched are the same text.
    static std::string NameOf(const MissionDatabaseEntry& challenge) {
        return challenge.MissionConfig->MissionId().Text();
    }
    const MissionPointConfig* LaunchPoint(const MissionDatabaseEntry& challenge) const {
        // Stays nullptr unless the lookup fills it in, which callers take as "no launch point".
        const MissionPointConfig* point = nullptr;
        MissionPointSetProviderUtility::TryGetLaunchPoint(_configurations, &challenge, point);
        return point;
    }
    std::vector<std::string> Names(bool onlyWithStand) const {
        std::vector<std::string> names;
        for (const MissionDatabaseEntry& challenge : _configurations.challenges) {
            if (!onlyWithStand || LaunchPoint(challenge) != nullptr) names.push_back(NameOf(challenge));
        }
        return names;
    }
    const MissionDatabaseEntry* Find(const std::string& name) const {
        const auto& all = _configurations.challenges;
        // If two challenges share a name, the first is found. The pointer leads into the
        // configuration list, so it holds only while that list is unchanged.
        const auto found = std::ranges::find(all, name, &ChallengesCheatOptions::NameOf);
        return found == all.end() ? nullptr : &*found;
    }
    std::string Progress() const {
        const auto& all = _configurations.challenges;
        const auto passed = std::ranges::count_if(all, [this](const MissionDatabaseEntry& challenge) {
            // Progress is asked for by challenge id, so the mission id is converted first. With 3
            // of 12 passed the result is "3/12".
            return _progress->IsMissionCompleted(ConvertId<ChallengeId>(challenge.MissionConfig->MissionId()));
        });
        return Format("{0}/{1}", passed, all.size());
    }

    /// nullptr: it isn't there now, as the player is far away or already playing it.
    SceneObject* SelectedStand() const {
        const MissionDatabaseEntry* challenge = Find(_selectedStand);
        const MissionPointConfig* point = challenge == nullptr ? nullptr : LaunchPoint(*challenge);
        if (point == nullptr) return nullptr;
        for (PoolableGameObject* stand : Scene::FindAll<PoolableGameObject>(true)) {
            // The stand is recognised by its place alone. A squared distance under 0.01 means
            // within 0.1 m: 0.05 m off gives 0.0025 and matches, 0.2 m gives 0.04 and doesn't.
            if (SquaredLength(stand->GetTransform().Position() - point->Position()) < 0.01f) return &stand->Object();
        }
        return nullptr;
    }
    void TeleportTo(const MissionDatabaseEntry& challenge) {
        const MissionPointConfig* point = LaunchPoint(challenge);
        // TestAll still runs such a challenge, from wherever the player is.
        if (point == nullptr) return;
        UnitVehicleUtility::TryLeaveVehicle(_players->Player());
        _repositioning->MoveToPoint(point->Position(), point->Rotation());
    }

    Task<> TestAll() {
        // Equals the enumerator's name, which CheatPage uses as the page name, so StopTest joins
        // the same page.
        const std::string group = "Challenges";
        // Lives in this coroutine's frame while StopTest refers to it, so the button must be
        // removed before the coroutine ends.
        CancellationSource cancellation;
        DebugPanel::Add(group, static_cast<int>(CheatCategory::Challenges),
                        {"StopTest", Delegate<void()>{this, [&cancellation] { cancellation.Cancel(); }}});
        // The try encloses the whole loop, so one failure or a cancellation ends the run; both
        // handlers then go on to the removal of the button.
        try {
            for (const MissionDatabaseEntry& challenge : _configurations.challenges) {
                TeleportTo(challenge);
                co_await Test(challenge.MissionConfig, cancellation.Token());
            }
        } catch (const OperationCancelledError&) {
        } catch (const std::exception& error) {
            Log::Error(std::string("Challenges test failed, exception detected: ") + error.what());
        }
        DebugPanel::Remove(group, "StopTest");
    }
    /// Runs the challenge until it is won or lost.
    Task<> Test(const MissionConfig* config, CancellationToken token) {
        const std::shared_ptr<IMission> mission =
            co_await _missions->CreateAndPrepareAsync(GameplayActivityType::Challenge, *config, 0, token);
        // co_await isn't allowed inside a catch handler, so the exception is kept here, the
        // mission is cleared, and only then is it thrown again.
        std::exception_ptr failure;
        try {
            co_await mission->StartAsync(token);
        } catch (const std::exception&) {
            failure = std::current_exception();
        }
        // Takes {} instead of token, so that pressing StopTest doesn't also cancel the clean-up.
        co_await mission->ClearAndDestroyAsync(true, MissionClearReason::Restart, {});
        if (failure != nullptr) std::rethrow_exception(failure);
        // Covers a cancelled mission that returned without throwing; otherwise TestAll would
        // teleport on to the next challenge.
        token.ThrowIfCancelled();
    }

    const ChallengesConfigurations& _configurations;
    IChallengesService* _challenges;
    IChallengeProgressService* _progress;
    IMissionFactory* _missions;
    IPlayerProvider* _players;
    IPlayerRepositioningService* _repositioning;
    std::string _selected, _selectedStand;
};

}  // namespace

BINDING(ChallengesCheatOptions) { builder.BindInterfacesTo<ChallengesCheatOptions>(); }

}  // namespace game
