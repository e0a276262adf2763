#pragma once
#include <span>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

class Renderer;

/// Shows one of several levels of detail, depending on how much of the picture the object fills.
class LodGroup : public Component {
public:
    struct Level {
        float Share = 0;  // of the picture's height, the least for this level; below the last level's, nothing is shown
        std::vector<Ref<Renderer>> Renderers;
        DESCRIBED(Level)
    };

    std::span<const Level> Levels() const { return _levels; }  // the most detailed first
    void SetLevels(std::vector<Level> levels);
    int CurrentLevel() const { return _current; }    // -1: none is shown
    void ForceLevel(int level) { _forced = level; }  // -1: by distance
    void RecalculateBounds();
    float Size() const { return _size; }  // m, the height used for the share

    /// For all groups, and the single shapes of all objects: a higher bias keeps details for longer; FirstLevel is the
    /// most detailed level allowed.
    static float Bias();
    static void SetBias(float bias);
    static int FirstLevel();
    static void SetFirstLevel(int level);

    static void ChooseAll();  // once per frame, before checking what the cameras see

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Choose();
    void Show(int level);

    std::vector<Level> _levels;
    int _forced = -1;
    int _current = 0;
    float _size = 0;
    Vector3 _middle{0};  // in its own space

    DESCRIBED(LodGroup)
};

}  // namespace engine
