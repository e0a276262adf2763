/*
 * Answers two questions: which activity suits the player's position best, and which one comes next
 * in a predefined list. Initialize fills a fixed list of outposts and a list of challenges that
 * follows the challenge service through its add and remove events. Missions aren't stored but are
 * looked up in the chains at each search. Whether a challenge is resting or an outpost counts is
 * also asked anew each time, so the stored lists hold more than a search may return.
 */
#include <algorithm>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/challenges/ChallengesConfigurations.h"
#include "game/activities/challenges/IChallengesService.h"
#include "game/activities/missions/IMissionChainsService.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"
#include "game/activities/outposts/IOutpostsService.h"
#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/progress/IActivitySelectionService.h"
#include "game/world/navigation/NavigationConfig.h"

namespace game {
namespace {

Vector2 OnMap(const MissionPointConfig& point) { return OnGround(point.position); }

/// Returns nothing if the mission can begin anywhere.
std::optional<Vector2> LaunchPositionOf(const MissionDatabaseEntry& entry, const IMissionPointSetProvider& points) {
    // Only this launch method names a place. Another kind, or no launch method at all, makes the
    // cast give null and the position stay empty.
    const auto* launch = dynamic_cast<const ReachPositionLaunchMissionMethodConfig*>(entry.LaunchMethod.get());
    if (launch == nullptr) return std::nullopt;
    return OnMap(AssertUtils::NotNull(points.GetPositionConfig(launch->MissionLaunchPointId), "MissionLaunchPointId"));
}

// Adds up Cash and SafeCash and passes over other rewards. For example, 100 of Cash, 50 of
// SafeCash and a character give 150.
int CashOf(std::span<const std::shared_ptr<IContent>> rewards) {
    int sum = 0;
    for (const auto& reward : rewards) {
        const auto* content = dynamic_cast<const ResourceContent*>(reward.get());
        const IResource* resource = content == nullptr ? nullptr : content->Resource.get();
        if (dynamic_cast<const Cash*>(resource) != nullptr || dynamic_cast<const SafeCash*>(resource) != nullptr)
            sum += resource->Amount();
    }
    return sum;
}
// Takes the first character among the rewards, or a default id if there is none.
CharacterId FriendOf(std::span<const std::shared_ptr<IContent>> rewards) {
    for (const auto& reward : rewards) {
        if (const auto* character = dynamic_cast<const CharacterContent*>(reward.get())) return character->CharacterId;
    }
    return {};
}

/// Finds the available activities: the story's next mission, open challenges, and outposts that are held by enemies.
class ActivitySearchService final : public Implements<IActivitySearchService, IInitializable> {
public:
    ActivitySearchService(IOutpostsService* outpostsService, IChallengesService* challengesService,
                          IMissionChainsService* missionChainsService,
                          INavigationConfiguration* navigationConfiguration,
                          ChallengesConfigurations* challengeConfigurationSet,
                          MissionChainsDatabase* missionChainsDatabase,
                          OutpostConfigurations* outpostExpandedConfigurationSet)
        : _outpostsService(outpostsService),
          _challengesService(challengesService),
          _missionChainsService(missionChainsService),
          _navigationConfiguration(navigationConfiguration),
          _challengeConfigurationSet(challengeConfigurationSet),
          _missionChainsDatabase(missionChainsDatabase),
          _outpostConfigurations(outpostExpandedConfigurationSet) {}

    // Has to run before the first search, which would otherwise find neither outposts nor
    // challenges. Challenges that are already available are added by hand, because the add event
    // only covers later ones.
    void Initialize() override {
        for (const OutpostId& id : _outpostConfigurations->Outposts()) _allOutposts.push_back(OutpostActivity(id));
        auto& challenges = _challengesService->AvailableChallenges();
        for (const auto& challenge : challenges.Items()) AddChallenge(*challenge);
        challenges.OnAdd().Add({this, [this](std::size_t, const std::shared_ptr<IChallengeInstance>& challenge) {
                                    AddChallenge(*challenge);
                                }});
        challenges.OnRemove().Add({this, [this](std::size_t, const std::shared_ptr<IChallengeInstance>& challenge) {
                                       // Removes by id. A challenge that AddChallenge left out for
                                       // want of a position matches nothing here.
                                       std::erase_if(_availableChallenges, [&](const ActivityData& activity) {
                                           return activity.Id == challenge->Id().Value();
                                       });
                                   }});
    }

    // Prefers the nearest activity that is inside the radius and not banned. If there is none, it
    // returns the nearest of all, whatever its distance or category, so the result is empty only
    // without candidates.
    std::optional<ActivityData> FindMaxPriorityActivity(
        Vector2 playerPosition, float searchRadiusSqr,
        std::span<const ActivityCategory* const> bannedCategories) const override {
        std::vector<ActivityData> candidates;
        // Each candidate needs a launch position, because the distance below is taken from it
        // unchecked. The order of adding also settles ties: story mission, odd jobs, challenges,
        // outposts.
        if (auto mission = CurrentChainMission(); mission && mission->LaunchPosition) candidates.push_back(*mission);
        for (const MissionChainDatabaseEntry& chain : _missionChainsDatabase->GetAllChains()) {
            const MissionDatabaseEntry* oddJob =
                IsOddJobs(chain) ? _missionChainsService->TryGetMissionForChain(chain) : nullptr;
            if (oddJob == nullptr) continue;
            // While a mission is accepted, ActivityOf leaves the position empty, so no odd job
            // gets in.
            if (ActivityData activity = ActivityOf(*oddJob); activity.LaunchPosition) candidates.push_back(activity);
        }
        for (const ActivityData& challenge : _availableChallenges) {
            if (!IsResting(challenge.Id)) candidates.push_back(challenge);
        }
        for (const ActivityData& outpost : _allOutposts) {
            if (_outpostsService->IsOutpostCaptured(outpost.Id)) candidates.push_back(outpost);
        }
        auto distance = [&](const ActivityData& activity) {
            return SquaredLength(*activity.LaunchPosition - playerPosition);
        };
        auto isBanned = [&](const ActivityData& activity) {
            // Categories are compared by address, so the banned list must point to the very
            // objects that the navigation configuration returns.
            const ActivityCategory* category = &_navigationConfiguration->GetActivityCategory(activity.Id);
            return std::find(bannedCategories.begin(), bannedCategories.end(), category) != bannedCategories.end();
        };
        // These point into candidates, which must not grow from here on. The chosen activity is
        // copied out on return.
        const ActivityData *nearest = nullptr, *nearestAllowed = nullptr;
        // For example, take a squared radius of 2500, a banned activity at 1600 and an allowed one
        // at 2401. The allowed one is returned although it is farther. If it were at 2500 it would
        // no longer count, and the banned one would be returned.
        float nearestDistance = std::numeric_limits<float>::max(), allowedDistance = searchRadiusSqr;
        for (const ActivityData& activity : candidates) {  // if several are equally near, the first one is used
            const float squared = distance(activity);
            if (squared < nearestDistance) {
                nearestDistance = squared;
                nearest = &activity;
            }
            if (squared < allowedDistance && !isBanned(activity)) {
                allowedDistance = squared;
                nearestAllowed = &activity;
            }
        }
        const ActivityData* best = nearestAllowed != nullptr ? nearestAllowed : nearest;
        return best == nullptr ? std::nullopt : std::optional(*best);
    }

    // Walks the predefined ids in order and returns the first that is available now. The result
    // may lack a launch position if it is a mission, unlike that of the search by distance.
    std::optional<ActivityData> FindNextPredefinedActivity(
        const std::optional<std::string>& lastActivityId) const override {
        const auto ids = _navigationConfiguration->PredefinedActivities();
        // The search begins at the last activity itself, not after it. With the ids A, B and C and
        // B as the last, B is returned again while it is available, then C. An id that isn't in
        // the list gives nothing, and no id means starting from A.
        auto next = lastActivityId ? std::find(ids.begin(), ids.end(), *lastActivityId) : ids.begin();
        for (; next != ids.end(); ++next) {
            for (const ActivityData& challenge : _availableChallenges) {
                if (challenge.Id == *next && !IsResting(challenge.Id)) return challenge;
            }
            // An id in the list may belong to a challenge, a mission or an outpost, so each kind
            // is tried in turn. A mission matches only if it is the next one of the story, not
            // merely a part of some chain.
            if (IsMissionAvailable(*next)) {
                if (auto mission = CurrentChainMission()) return mission;
            }
            if (_outpostsService->IsOutpostCaptured(*next)) return OutpostActivity(OutpostId(*next));
        }
        return std::nullopt;
    }

private:
    void AddChallenge(const IChallengeInstance& challenge) {
        const MissionDatabaseEntry& entry = challenge.MissionDatabaseEntry();
        // A challenge that can begin anywhere is left out, since it has no place to measure a
        // distance to. Position and cash are read once, when the challenge is added.
        if (auto position = LaunchPositionOf(entry, *_challengeConfigurationSet)) {
            _availableChallenges.push_back({challenge.Id().Text(), entry.MissionConfig, position,
                                            GameplayActivityType::Challenge, CashOf(entry.Reward)});
        }
    }
    /// Whether the challenge can't be accepted for now. The player would find nothing there.
    bool IsResting(const std::string& challengeId) const {
        // Asks the service instead of the stored list, which keeps no resting state. An id that
        // the service doesn't list counts as not resting.
        const auto& challenges = _challengesService->AvailableChallenges().Items();
        return std::any_of(challenges.begin(), challenges.end(), [&](const auto& challenge) {
            return challenge->Id().Value() == challengeId && challenge->IsResting();
        });
    }
    ActivityData OutpostActivity(const OutpostId& id) const {
        const IOutpostExpandedConfiguration* outpost = _outpostConfigurations->GetExpanded(id);
        // The mission and position come from the expanded configuration, but the reward comes from
        // the plain one. An outpost must have a position, as the search by distance relies on it.
        return {id.Text(), outpost->Mission(), OnMap(AssertUtils::NotNull(outpost->Position(), "Position")),
                GameplayActivityType::Outpost, CashOf(_outpostConfigurations->Get(id)->Reward())};
    }
    static bool IsOddJobs(const MissionChainDatabaseEntry& chain) { return chain.type == MissionChainType::Infinite; }
    /// After the story come its friends. Odd jobs never end, so they are only offered to a player who is near them.
    const MissionDatabaseEntry* NextMission() const {
        // The order of the chains in the database decides: the first one that isn't an odd job and
        // has a mission to offer wins.
        for (const MissionChainDatabaseEntry& chain : _missionChainsDatabase->GetAllChains()) {
            if (IsOddJobs(chain)) continue;
            if (const MissionDatabaseEntry* entry = _missionChainsService->TryGetMissionForChain(chain)) return entry;
        }
        return nullptr;
    }
    std::optional<ActivityData> CurrentChainMission() const {
        const MissionDatabaseEntry* entry = NextMission();
        return entry == nullptr ? std::nullopt : std::optional(ActivityOf(*entry));
    }
    ActivityData ActivityOf(const MissionDatabaseEntry& entry) const {
        ActivityData activity{entry.MissionConfig->Id.Text(), entry.MissionConfig,  std::nullopt,
                              GameplayActivityType::Mission,  CashOf(entry.Reward), FriendOf(entry.Reward)};
        // With a mission already accepted the position stays empty. That keeps missions out of the
        // search by distance, while the predefined search can still return them.
        if (!_missionChainsService->HasAcceptedMission()) {
            activity.LaunchPosition = LaunchPositionOf(entry, *_missionChainsDatabase);
        }
        return activity;
    }
    bool IsMissionAvailable(const std::string& id) const {
        // Uses the same lookup as CurrentChainMission, so a match here means that method returns
        // this very mission.
        const MissionDatabaseEntry* entry = NextMission();
        return entry != nullptr && entry->MissionConfig->Id.Value() == id;
    }

    IOutpostsService* _outpostsService;
    IChallengesService* _challengesService;
    IMissionChainsService* _missionChainsService;
    INavigationConfiguration* _navigationConfiguration;
    ChallengesConfigurations* _challengeConfigurationSet;
    MissionChainsDatabase* _missionChainsDatabase;
    OutpostConfigurations* _outpostConfigurations;
    // The outposts are listed whoever holds them and are filtered at each search. The challenges
    // change with the service's events.
    std::vector<ActivityData> _availableChallenges, _allOutposts;
};

}  // namespace

BINDING(ActivitySearchService) { builder.BindInterfacesTo<ActivitySearchService>(); }

}  // namespace game
