#pragma once
#include <optional>
#include <string>

namespace engine {

class Camera;

/// Draws what the cameras see into the window, even a hidden one. Does nothing without a window.
struct Drawing {
    struct Settings {
        float Scale = 1;               // of the world's picture relative to the window
        int ShadowSize = 1024;         // texels along a side; 0: no shadows
        int Samples = 0;               // 4: smooth edges, at more than twice the cost
        float SmallestSize = 0.0013f;  // radius by distance; smaller shapes are left out
        int TextureLimit = 0;          // 1: no fine grain on surfaces; 2: none at all, and lamp light at half the
                                       // resolution
    };
    static Settings& GetSettings();

    struct Figures {  // of the last frame
        int DrawCalls = 0, Shapes = 0, Triangles = 0;
        float Milliseconds = 0;     // until the picture was finished
        int Width = 0, Height = 0;  // of the world's picture: smaller than the screen on a slow machine
    };
    static Figures LastFrame();

    struct Abilities {  // of the device; 0 before the first picture
        int ShaderLevel = 0;
        int BuffersForCorners = 0, BuffersForDots = 0, BuffersForShapes = 0, BuffersForWork = 0;
        int WorkGroup = 0, WorkGroupDepth = 0;
        int BlockAlignment = 0;  // bytes
    };
    static Abilities GetAbilities();

    /// No graphics card, and a player is watching: simpler pictures, so that they come more often.
    static bool IsQuick();
    static void SetQuick(std::optional<bool> isQuick);  // none: as the device is

    /// Saves the next frame as a PNG file, once it is drawn. Without `withSmoothEdges` it looks like the player's own
    /// window; `withWindows`: includes windows over the world.
    static void SavePicture(std::string file, bool withSmoothEdges = true, bool withWindows = true);
    /// The OpenGL texture with the last picture of Camera::OffScreen; 0: none yet.
    static unsigned OffScreenPicture();
    /// Draws the current state again, at any time.
    static void DrawNow();
};

/// Draws into a camera's picture, after everything solid and see-through; returns its number of draw calls. The blocks
/// and samplers of GlTools.h are set; depth is tested but not written.
struct WorldDrawingHook {
    explicit WorldDrawingHook(int (*draw)(const Camera& camera));
    static int DrawAll(const Camera& camera);
};

/// Draws on top of the cameras' picture, with its own OpenGL calls: windows, debug panels. Lower orders come first.
///   static const DrawingHook canvases{0, &DrawCanvases};
struct DrawingHook {
    DrawingHook(int order, void (*draw)(int width, int height));
    static void DrawAll(int width, int height);
};

}  // namespace engine
