#pragma once
#include <span>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

enum class PointerButton { Left, Right, Middle };

/// A finger on the screen, or the mouse while it is free.
struct Pointer {
    int Id = 0;           // 0: the mouse; fingers count from 1; below 0: keys that press a widget
    Vector2 Position{0};  // pixels, from the lower left
    Vector2 Movement{0};  // in this frame
    Vector2 Scroll{0};    // notches of the wheel in this frame
    bool IsDown = false;
    bool WentDown = false, WentUp = false;  // in this frame; both, for a short tap
    PointerButton Button = PointerButton::Left;
};

struct Pointers {
    /// All pointers on the screen, and those that left it in this frame.
    static std::span<const Pointer> All();
    static const Pointer* Primary();  // the first finger, or else the mouse

    // Called by hardware, scripts and tests. Takes effect at the start of the next frame.
    static void Press(int id, Vector2 position, PointerButton button = PointerButton::Left);
    static void Move(int id, Vector2 position);
    static void Release(int id);
    static void Turn(Vector2 notches);

    /// A locked pointer is hidden; its movements turn the camera. Even then it is free while the game is played by
    /// touch, and while a window waits for an answer.
    static bool IsLocked();
    static void SetLocked(bool locked);
    /// Call for each window that opens, and again when it closes.
    static void WaitForAnswer(bool waits);
    static bool IsAnswerWanted();
    static void Update();
};

}  // namespace engine
