/*
 * Moves the points of a line to the positions of the listed transforms on every update.
 */
#include <vector>

#include "engine/base/Ref.h"
#include "engine/effects/LineRenderer.h"
#include "engine/scene/SceneObject.h"

namespace game {
using namespace engine;

/// A line through moving objects.
class LineRendererTransformFollow : public Component {
protected:
    void OnUpdate() override {
        for (std::size_t i = 0; i < _points.size(); ++i) {
            // The list index is also the line's point index, so an empty reference leaves its
            // point alone without shifting the others.
            if (_points[i]) _lineRenderer->SetPoint(i, _points[i]->Position());
        }
    }

private:
    LineRenderer* _lineRenderer = nullptr;
    std::vector<Ref<Transform>> _points;

    DESCRIBED(LineRendererTransformFollow)
};
DESCRIBE(LineRendererTransformFollow, _lineRenderer, _points)

}  // namespace game
