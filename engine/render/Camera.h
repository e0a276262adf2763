#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/render/Subject.h"
#include "engine/scene/Component.h"

namespace engine {

class Material;
class Renderer;

enum class CameraClear : std::uint8_t { Sky, Color, Nothing };
DESCRIBE_ENUM(CameraClear, Sky, Color, Nothing)

/// A view of the world on the screen. Active ones are drawn by Order, the highest on top.
class Camera : public Component {
public:
    float FieldOfView = 50;  // degrees, vertical
    float Near = 0.1f, Far = 700;
    std::uint32_t CullingMask = ~0u;
    CameraClear Clear = CameraClear::Sky;
    engine::Color Background{0, 0, 0, 1};
    int Order = 0;
    bool IsOffScreen = false;         // shown by a window's CameraView instead of on the screen itself
    float Hour = -1;                  // 0..24: it shows everything in the light of that hour, without fog; below 0: the
                                      // world's
    Vector2 ViewMin{0}, ViewSize{1};  // the part of the screen, 0..1

    static Camera* Main();                  // the first active one tagged "MainCamera"; nullptr if there is none
    static std::span<Camera* const> All();  // active ones, by Order
    static Camera* OffScreen();             // the last active one; nullptr: none

    using Matrix = std::array<float, 16>;  // column by column, depth -1..1
    Matrix View() const;
    Matrix Projection() const;
    Matrix ViewProjection() const;
    float Aspect() const;

    int PictureWidth() const;  // in pixels
    int PictureHeight() const;
    void SetPictureSize(int width, int height);  // for an off-screen one

    /// x and y from 0 to 1, from the left and from below; z: metres ahead, below 0 behind.
    Vector3 WorldToView(Vector3 point) const;
    /// The same in pixels.
    Vector3 WorldToScreen(Vector3 point) const;
    /// The place of a point in the picture, z metres ahead.
    Vector3 ScreenToWorld(Vector3 point) const;

    /// Drawn again with this material after everything see-through.
    struct Extra {
        Ref<Renderer> Of;
        const Material* Look;
    };
    std::vector<Extra> Extras;

    Subject Shown;  // set in each frame by the code that moves the camera

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    int _width = 256, _height = 256;  // when off-screen

    DESCRIBED(Camera)
};

/// The size of the picture; 1280 x 720 while nothing is drawn.
struct Screen {
    static int Width();
    static int Height();
    static void SetSize(int width, int height);  // called by the drawing code
};

}  // namespace engine
