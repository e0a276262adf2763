#include "game/common/statistics/Analytics.h"

#include <gtest/gtest.h>

#include "game/activities/freeplay/IFreePlayEventsSystem.h"
#include "game/activities/missions/IMission.h"
#include "game/metagame/entities/EquipWeaponReason.h"
#include "game/services/statistics/IAnalyticsSender.h"

namespace {

using namespace game;

struct Sender : IAnalyticsSender {
    Sender() { Analytics::SetSender(this); }
    ~Sender() override { Analytics::SetSender(nullptr); }
    void SendProductEvent(const std::string& eventName, EventData eventData) override {
        Name = eventName;
        Data = std::move(eventData);
    }
    void SendAnalyticsServiceEvent(const std::string& eventId, EventData, bool) override { Name = eventId; }
    void SendControlGroup() override {}
    void Echo(const char*, const std::string&, const EventData&) const override {}
    int SessionPlaytime() const override { return 12; }
    std::string SelectedActivityId() const override { return "First"; }
    int FreePlayEventActivationId() const override { return 3; }

    std::string Name;
    EventData Data;
};

template <class T> T Value(const EventData& data, const char* key) {
    const EventValue* value = data.Find(key);
    return value ? std::get<T>(value->Value) : T{};
}

TEST(AnalyticsTest, EventsAreReportedInOrder) {
    Sender sender;
    Analytics::MissionSubStageCompleted(GameplayActivityType::Outpost, "", "First", 2,
                                        {1, "Wave", EventData{{"Killed", 5}}});
    EXPECT_EQ(sender.Name, "SubStageCompleted");
    std::string keys;
    for (const auto& [key, value] : sender.Data.Items()) keys += key + " ";
    EXPECT_EQ(keys, "Activity Chain Mission Stage SubStageIndex SubStageName Killed ");
    EXPECT_EQ(Value<std::string>(sender.Data, "Activity"), "Outpost");
    EXPECT_EQ(Value<int>(sender.Data, "Killed"), 5);

    Analytics::MissionPreStageCompleted(GameplayActivityType::Mission, "Story", "First", 0, EventData{{"Killed", 5}});
    EXPECT_EQ(sender.Name, "StageCompleted");
    EXPECT_EQ(sender.Data.Find("Killed"), nullptr);
    Analytics::MissionAccepted(GameplayActivityType::Mission, "Story", "First");
    EXPECT_TRUE(Value<bool>(sender.Data, "Selected"));
    Analytics::WeaponChanged("", "pistol", EquipWeaponReason::PlayerSelected);
    EXPECT_EQ(Value<std::string>(sender.Data, "Reason"), "PlayerSelected");
}

TEST(AnalyticsTest, AnEventThatNeverBeganIsNotReported) {
    Sender sender;
    Analytics::FreePlayEventEnded("Ram", FreePlayEventStatus::None);
    EXPECT_EQ(sender.Name, "");
    Analytics::FreePlayEventEnded("Ram", FreePlayEventStatus::RunAway);
    EXPECT_EQ(sender.Name, "EventMissionFailed");
}

TEST(AnalyticsTest, WorksWithoutListeners) { Analytics::PlayerDead("Fall"); }

}  // namespace
