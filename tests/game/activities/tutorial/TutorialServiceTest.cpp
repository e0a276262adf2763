#include "game/activities/tutorial/ITutorialService.h"
#include "game/activities/tutorial/TutorialConfiguration.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/metagame/progress/ITutorialProgressService.h"
#include "tests/game/WholeGameTest.h"

namespace {

using namespace game;

struct Happened final : ITutorialCondition {
    explicit Happened(const char* event) : _event(event) {}
    bool Check(IObjectResolver& resolver) override {
        return resolver.Resolve<ITutorialService>()->HasEvent(TutorialEventId(_event));
    }

private:
    const char* _event;
};
struct Note final : ITutorialAction {
    Note(std::string* told, const char* word) : _told(told), _word(word) {}
    void Execute(IObjectResolver&) override { *_told += _word; }

private:
    std::string* _told;
    const char* _word;
};

struct TutorialServiceTest : WholeGameTest, Lifetime {
    MetaTutorialConfiguration Authored;
    std::string Told;  // actions that ran, and the steps' parameters, "-" for none

    using Conditions = std::vector<std::shared_ptr<ITutorialCondition>>;
    static Conditions After(std::initializer_list<const char*> events) {
        Conditions conditions;
        for (const char* event : events) conditions.push_back(std::make_shared<Happened>(event));
        return conditions;
    }
    MetaTutorialStep Step(const char* name, std::initializer_list<const char*> begins, const char* ends) {
        return {.ActivationConditions = After(begins), .CompletionConditions = After({ends}), .StringParameter = name};
    }
    MetaTutorialConfiguration& Meta() {
        return Query::Game().Resolve<IConfigProviderService>()->Get<TutorialConfiguration>()->Meta;
    }
    std::string HappensNext(const char* event) {
        Told.clear();
        Query::Game().Resolve<ITutorialService>()->AddEvent(TutorialEventId(event));
        return Told;
    }
    void SetUp() override {
        WholeGameTest::SetUp();
        Authored = Meta();
        Meta().TutorialSequences = {
            {.Name = "Late",
             .ActivationConditions = After({"late"}),
             .CompletionConditions = After({"lateEnds"}),
             .Steps = {Step("L", {}, "lateEnds")}},
            {.Name = "First",
             .ActivateActions = {std::make_shared<Note>(&Told, "first ")},
             .CompletionConditions = After({"firstEnds"}),
             .Steps = {Step("A", {}, "aEnds"), Step("B", {"b"}, "bEnds"),
                       MetaTutorialStep{.StringParameter = "never"}}},
        };
        Query::Game().Resolve<ITutorialService>()->StepUpdate().Add(
            {this, [this](const MetaTutorialStep* step) { Told += step == nullptr ? "-" : step->StringParameter; }});
    }
    void TearDown() override {
        Meta() = Authored;
        WholeGameTest::TearDown();
    }
};

TEST_F(TutorialServiceTest, TheFirstFittingSequenceShowsItsLastOpenStep) {
    const struct {
        const char* Event;
        const char* Told;
    } steps[] = {
        {"anything", "first A"}, {"again", ""},           {"b", "B"},         {"bEnds", "A"},
        {"late", "L"},           {"lateEnds", "first A"}, {"firstEnds", "-"}, {"aEnds", ""},
    };
    for (const auto& step : steps) EXPECT_EQ(HappensNext(step.Event), step.Told) << step.Event;
    const auto& completed = Query::Game().Resolve<ITutorialProgressService>()->GetCompletedSequences();
    EXPECT_EQ(completed, (std::vector<std::string>{"Late", "First"}));
}

}  // namespace
