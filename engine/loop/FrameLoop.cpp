/*
 * Runs the program frame by frame: Step moves the clocks, catches up on physics, and then goes
 * through the phases in a fixed order, calling their hooks and resuming the coroutines that wait
 * for them. Waiting coroutines are linked into rings, one for each kind of wait, in the order in
 * which they began. FrameWaits::Add appends to a ring and FrameWaits::Run resumes what is due.
 * Results to tell and objects to free are queued, and handled at set points of the frame.
 */
#include "engine/loop/FrameLoop.h"

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Owned.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameWaits.h"
#include "engine/loop/Waits.h"

namespace engine {
namespace {

// Things that coroutines and exiting objects may still touch are never destroyed.
template <class T> union Everlasting {
    constexpr Everlasting() : Value() {}
    ~Everlasting() {}
    T Value;
};

struct Clocks {
    // Sums are doubles, so small frame times aren't lost after hours. Unstepped is the game time
    // that physics hasn't simulated yet.
    double Time = 0, RealTime = 0, WholeTime = 0, Unstepped = 0;
    float Delta = 0, RealDelta = 0, Scale = 1, FixedStep = 0.02f;
    std::int64_t Frame = 0;
    bool InStep = false;
} s_clocks;

constexpr double LongestPhysics = 0.34;  // s; a longer frame slows the world down instead of freezing the program
constexpr double Rounding = 1e-5;        // s; sums of frame times are off by less

}  // namespace

float Clock::Time() { return static_cast<float>(s_clocks.Time); }
float Clock::Delta() { return s_clocks.InStep ? s_clocks.FixedStep : s_clocks.Delta; }
float Clock::RealTime() { return static_cast<float>(s_clocks.RealTime); }
double Clock::PreciseRealTime() { return s_clocks.WholeTime; }
float Clock::RealDelta() { return s_clocks.RealDelta; }
std::int64_t Clock::Frame() { return s_clocks.Frame; }
float Clock::TimeScale() { return s_clocks.Scale; }
void Clock::SetTimeScale(float scale) { s_clocks.Scale = scale; }
float Clock::FixedStep() { return s_clocks.FixedStep; }
void Clock::SetFixedStep(float seconds) { s_clocks.FixedStep = seconds; }
float Clock::StepRemainder() {
    // A step may begin up to Rounding early and leave Unstepped slightly below 0, hence the clamp.
    return std::clamp(static_cast<float>(s_clocks.Unstepped) / s_clocks.FixedStep, 0.0f, 1.0f);
}

// ---- waiting coroutines

struct FrameWaits::List {
    // Closes the ring: an empty list points to itself, so adding and removing need no special case
    // for the first or last node.
    WaitNode Ends;
    constexpr List() { Ends.Next = Ends.Previous = &Ends; }
};

namespace {

struct AllWaits {
    FrameWaits::List Tasks, Routines, BeforeLate, AfterLate, AfterStep, EndOfFrame;
    WaitNode* Cursor = nullptr;  // where the current run goes on; a node that leaves moves it
    std::uint64_t Order = 0;
    std::vector<CoroutineResult*> ToTell;
    std::vector<std::pair<void*, void (*)(void*)>> ToFree;
};
constinit Everlasting<AllWaits> s_allWaits;
AllWaits& Waits() { return s_allWaits.Value; }

}  // namespace

void WaitNode::Leave() {
    // Not in a list. This makes it harmless to leave twice, as when a resumed frame is destroyed
    // later.
    if (Next == nullptr) return;
    // The run would otherwise go on from a node that is unlinked and perhaps freed.
    if (Waits().Cursor == this) Waits().Cursor = Next;
    Previous->Next = Next;
    Next->Previous = Previous;
    Next = Previous = nullptr;
}

void FrameWaits::Add(CoroutineFrame& frame, const Wait& wait, bool isRoutine) {
    WaitNode& node = frame;
    AllWaits& waits = Waits();
    List* list = isRoutine ? &waits.Routines : &waits.Tasks;
    switch (wait.What) {
        case WaitFor::BeforeLateUpdate:
            list = &waits.BeforeLate;
            break;
        case WaitFor::AfterLateUpdate:
            list = &waits.AfterLate;
            break;
        case WaitFor::AfterPhysicsStep:
            list = &waits.AfterStep;
            break;
        case WaitFor::EndOfFrame:
            list = &waits.EndOfFrame;
            break;
        case WaitFor::Seconds:
            // The summed frame times may fall a hair short of the amount, which would cost a whole
            // extra frame.
            node.Due = s_clocks.Time + wait.Amount - Rounding;
            break;
        case WaitFor::RealSeconds:
            node.Due = s_clocks.RealTime + wait.Amount - Rounding;
            break;
        default:
            break;
    }
    // Only the address is kept, so the Wait must exist for as long as the coroutine waits.
    node.For = &wait;
    node.Order = ++waits.Order;
    node.Frame = s_clocks.Frame;
    node.Previous = list->Ends.Previous;
    node.Next = &list->Ends;
    node.Previous->Next = &node;
    list->Ends.Previous = &node;
}

void FrameWaits::NotifyLater(CoroutineResult& result) {
    result.Hold();
    Waits().ToTell.push_back(&result);
}

bool FrameWaits::IsDue(WaitNode& node) {
    const Wait& wait = *node.For;
    // A cancelled wait is due whatever it waits for, so the coroutine resumes the next time its
    // list is run.
    if (wait.Token.IsCancelled()) return true;
    switch (wait.What) {
        case WaitFor::NextFrame:
            return node.Frame < s_clocks.Frame;
        case WaitFor::Seconds:
            // Needs a later frame as well, so even a wait of 0 seconds lasts until the next one.
            return node.Frame < s_clocks.Frame && s_clocks.Time >= node.Due;
        case WaitFor::RealSeconds:
            return node.Frame < s_clocks.Frame && s_clocks.RealTime >= node.Due;
        default:
            return true;
    }
}

// Resumes the due coroutines whose wait began no later than `before`. Orders rise along the list,
// so the first higher one ends the run. With `before` at 7, a coroutine that waits again gets 8 or
// more and isn't resumed twice. Runs mustn't nest, since they share one cursor.
void FrameWaits::Run(List& list, std::uint64_t before) {
    WaitNode*& cursor = Waits().Cursor;
    cursor = list.Ends.Next;
    while (cursor != &list.Ends && cursor->Order <= before) {
        WaitNode& node = *cursor;
        // Moved on before anything is called, because the coroutine may free its node or join a
        // list again.
        cursor = node.Next;
        if (!IsDue(node)) continue;
        auto& frame = static_cast<CoroutineFrame&>(node);
        if (node.For->What == WaitFor::Until && !node.For->Token.IsCancelled() && !frame.Test()) continue;
        node.Leave();
        frame.Resume();
    }
    cursor = nullptr;
}

// The condition may end its own coroutine, which is then freed only after the test.
bool CoroutineFrame::Test() {
    const auto& until = static_cast<const Until&>(*For);
    // Counts as running during the test, so a Stop from inside the condition only marks the frame
    // and doesn't destroy it under the call.
    _isRunning = true;
    bool holds = true;
    try {
        holds = until.Holds();
    } catch (...) {
        // The result stays true, so the coroutine resumes and the error can reach it.
        until.Failure = std::current_exception();
    }
    _isRunning = false;
    if (!_isStopped) return holds;
    Bury();
    // No Resume follows that would free it. The false then keeps the caller from touching the
    // frame.
    FreeBuried();
    return false;
}

void FreeLater(void* object, void (*free)(void*)) { Waits().ToFree.emplace_back(object, free); }

// ---- the frame

namespace {

struct Hooks {
    std::array<std::vector<void (*)()>, static_cast<std::size_t>(FramePhase::Count)> Phases;
    std::vector<void (*)()> Resets;
};
// Ready before any static constructor runs, so hooks in other files can register in whatever order
// they are built.
constinit Everlasting<Hooks> s_hooks;

void Run(FramePhase phase) {
    for (void (*hook)() : s_hooks.Value.Phases[static_cast<std::size_t>(phase)]) {
        // Caught for each hook, so that one failure doesn't keep the others of the phase from
        // running.
        try {
            hook();
        } catch (...) {
            Log::Exception(std::current_exception());
        }
    }
}

void Run(FramePhase phase, FrameWaits::List& waits) {
    Run(phase);
    // The order is read after the hooks, so a wait that one of them has just begun is still served
    // in this phase.
    FrameWaits::Run(waits, Waits().Order);
}

void TellEnds() {
    // Takes the whole queue first, since listeners may add to it; what they add waits for the next
    // call.
    for (CoroutineResult* result : std::exchange(Waits().ToTell, {})) {
        result->Tell();
        result->Release();
    }
}

/// Frees objects in the order they were released. Anything that one releases in its destructor is freed before the
/// next, since both may depend on it.
void FreeAll() {
    while (!Waits().ToFree.empty()) {
        // With A and B queued and C released by A's destructor, the order is A, C, B.
        for (auto [object, free] : std::exchange(Waits().ToFree, {})) {
            free(object);
            FreeAll();
        }
    }
}

void StepPhysics() {
    // From here on Clock::Delta() gives the fixed step, also to the hooks and coroutines called
    // below.
    s_clocks.InStep = true;
    Run(FramePhase::FixedUpdate);
    Run(FramePhase::FixedTick);
    Run(FramePhase::TransformsToBodies);
    Run(FramePhase::Wheels);
    Run(FramePhase::Simulation);
    Run(FramePhase::ContactEvents);
    Run(FramePhase::AfterPhysicsStep, Waits().AfterStep);
    s_clocks.InStep = false;
}

}  // namespace

FrameHook::FrameHook(FramePhase phase, void (*run)()) {
    s_hooks.Value.Phases[static_cast<std::size_t>(phase)].push_back(run);
}
ResetHook::ResetHook(void (*reset)()) { s_hooks.Value.Resets.push_back(reset); }

void FrameLoop::Step(float seconds, bool isHeld) {
    ++s_clocks.Frame;
    s_clocks.WholeTime += seconds;
    // Held, the frame has no length: game time stands still and no physics step is made, but the
    // phases still run.
    s_clocks.RealDelta = isHeld ? 0 : seconds;
    s_clocks.RealTime += s_clocks.RealDelta;
    s_clocks.Delta = s_clocks.RealDelta * s_clocks.Scale;
    s_clocks.Time += s_clocks.Delta;
    Run(FramePhase::SystemEvents);
    Run(FramePhase::Input);

    // With steps of 0.02 s, a frame of 0.05 s makes two and leaves 0.01, so StepRemainder() is
    // 0.5. A frame of 1 s is cut to 0.34, which is 17 steps.
    s_clocks.Unstepped = std::min(s_clocks.Unstepped + s_clocks.Delta, LongestPhysics);
    while (s_clocks.Delta > 0 && s_clocks.Unstepped >= s_clocks.FixedStep - Rounding) {
        s_clocks.Unstepped -= s_clocks.FixedStep;
        StepPhysics();
    }

    std::uint64_t beforeUpdate = Waits().Order;  // a wait that begins after this is for the next frame
    Run(FramePhase::Start);
    Run(FramePhase::FirstFrame);
    Run(FramePhase::Update);
    Run(FramePhase::Tick);
    // Comes before the waiting tasks, so coroutines whose awaited result was cancelled earlier go
    // on first.
    TellEnds();
    FrameWaits::Run(Waits().Tasks, beforeUpdate);
    Run(FramePhase::Tasks);
    FrameWaits::Run(Waits().Routines, beforeUpdate);
    Run(FramePhase::Routines);
    Run(FramePhase::Tweens);

    Run(FramePhase::Animation);

    Run(FramePhase::BeforeLateUpdate, Waits().BeforeLate);
    Run(FramePhase::LateUpdate);
    Run(FramePhase::LateTick);
    Run(FramePhase::CameraRig);

    Run(FramePhase::AfterLateUpdate, Waits().AfterLate);
    Run(FramePhase::Save);

    Run(FramePhase::BeforeLayout);
    Run(FramePhase::Layout);
    Run(FramePhase::BeforeDrawing);
    Run(FramePhase::Drawing);

    Run(FramePhase::EndOfFrame, Waits().EndOfFrame);
    Run(FramePhase::Destruction);
    // Last of all, when no phase of this frame can still need the objects.
    FreeAll();
}

// Moves no clock. The waiting coroutines go first, so that what they change can still be saved.
void FrameLoop::Finish() {
    Run(FramePhase::AfterLateUpdate, Waits().AfterLate);
    Run(FramePhase::Save);
}

// The order matters: ending coroutines queues results to tell, and telling them may queue more,
// hence the loop. Objects are freed after that, and the clocks go back to their defaults last,
// with a scale of 1 and steps of 0.02 s.
void FrameLoop::Reset() {
    CoroutineFrame::EndWholeRun();
    for (void (*reset)() : s_hooks.Value.Resets) reset();
    while (!Waits().ToTell.empty()) TellEnds();
    FreeAll();
    s_clocks = {};
}

}  // namespace engine
