#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
struct ShapeModel;
}

namespace game {
using namespace engine;

/// Makes what its ShapeRenderer shows above a height as solid as it looks: roofs, chimneys, water tanks. Walls below
/// need only a few large colliders.
class SolidRoof : public Component {
public:
    static void Build(SceneObject& building, const ShapeModel& model, float from);

protected:
    void OnCreated() override;

private:
    float _from = 0;  // m

    DESCRIBED(SolidRoof)
};

}  // namespace game
