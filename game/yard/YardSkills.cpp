// Skills that nobody in the city has yet, for the hero to try out here.
#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/skills/ActiveSkillModel.h"
#include "game/units/skills/IActiveSkill.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/skills/IPassiveSkill.h"
#include "game/units/skills/IPassiveSkillsManager.h"
#include "game/units/skills/PassiveSkillModel.h"

namespace game {
namespace {

// Holds the yard's own skills, lets a script teach them to the hero and reports which skills are
// at work. The step finds this component and the hero in the scene, and Teach passes the model
// with the given key to the hero's passive or active skills. The query reads those same two
// managers and also looks at the main camera for effects drawn on the hero. Step and query both
// throw while there is no hero.
class YardSkills : public Component {
public:
    void Teach(std::string_view key, ICombatManager& hero) const {
        // Passive skills are searched first, so if a key is in both lists, only the passive skill
        // is added.
        for (const PassiveSkillModel* skill : Skills) {
            if (skill->key == key) return hero.PassiveSkills()->Add(*skill);
        }
        for (const ActiveSkillModel* move : Moves) {
            if (move->key != key) continue;
            hero.ActiveSkills()->Add(*move);
            return;
        }
        throw KeyNotFoundError("The yard has no skill " + std::string(key));
    }

private:
    std::vector<const PassiveSkillModel*> Skills;
    std::vector<const ActiveSkillModel*> Moves;  // started by a button
    DESCRIBED(YardSkills)
};
DESCRIBE(YardSkills, Skills, Moves)

const IUnit& Hero() {
    // Looked up by tag on each call, so no pointer is left over if the hero's object is replaced.
    const SceneObject* object = Scene::FindByTag("Player");
    if (object == nullptr) throw InvalidOperationError("There is no hero yet");
    return *object->Get<IUnit>();
}
const YardSkills& Yard() {
    const auto* yard = Scene::FindFirst<YardSkills>();
    if (yard == nullptr) throw InvalidOperationError("This is not the yard");
    return *yard;
}

Task<> Learn(ScriptArguments arguments) {
    Yard().Teach(arguments.Text(0), *Hero().CombatManager());
    co_return;
}
const ScriptStep s_learn{"yardSkill", "KEY", "the hero learns a skill that only exists in the yard", &Learn};

struct SkillsAnswer {
    DESCRIBED(SkillsAnswer)
    std::ptrdiff_t count = 0;        // passive ones at work
    bool shows = false;              // one of them is visible on the hero
    std::vector<std::string> moves;  // those he is performing
};
DESCRIBE(SkillsAnswer, count, shows, moves)

SkillsAnswer DescribeSkills(IObjectResolver&, std::string_view) {
    const Camera* camera = Camera::Main();
    ICombatManager& hero = *Hero().CombatManager();
    const auto skills = hero.PassiveSkills()->Skills();
    // Skills that the hero has but that aren't active at the moment don't count.
    const auto count = std::count_if(skills.begin(), skills.end(), [](const auto* skill) { return skill->IsActive(); });
    std::vector<std::string> moves;
    for (const IActiveSkill* skill : hero.ActiveSkills()->AllSkills()) {
        if (skill->Status() == SkillStatus::Running) moves.push_back(skill->Key());
    }
    const Transform& skin = *Hero().Animator()->SkinTransform();
    // A skill counts as visible if the main camera draws an extra material on something below the
    // hero's skin in the hierarchy. Extras whose object is gone are passed over, and without a
    // camera the answer is false.
    const bool shows = camera != nullptr && std::ranges::any_of(camera->Extras, [&skin](const Camera::Extra& extra) {
                           return extra.Of && extra.Of->GetTransform().IsBelow(skin);
                       });
    // The order has to match the fields of SkillsAnswer.
    return {count, shows, moves};
}
const Query s_skills{"yardSkills", "the hero's skills at work", &DescribeSkills};

}  // namespace
}  // namespace game
