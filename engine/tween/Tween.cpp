#include "engine/tween/Tween.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Quaternion.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTransform.h"

namespace engine {

struct Tween::Core {
    explicit Core(const Lifetime* target, float duration)
        : Length(duration), Life(target == nullptr ? nullptr : &target->Life()) {
        if (Life != nullptr) Life->Hold();
    }
    virtual ~Core() {
        if (Life != nullptr) Life->Release();
    }
    void Hold() { ++Uses; }
    void Release() {
        if (--Uses == 0) delete this;
    }
    virtual bool IsGone() const { return Life != nullptr && Life->Ended; }
    virtual bool ChangesNothing() const { return IsGone(); }  // from now on

    virtual void Begin() {}              // takes the current value as its start
    virtual void Apply(float part) = 0;  // eased: from 0 to exactly 1, and beyond if it overshoots
    virtual float OnePass() const { return Length; }
    virtual void SetStart(float) { throw InvalidOperationError("Only a tween of one number can be given its start"); }

    float Whole() const { return Loops < 0 ? 1e30f : OnePass() * static_cast<float>(Loops); }

    /// Goes to a time since the start, not counting the delay. Also backwards.
    void Seek(float time) {
        if (IsGone()) return;
        if (!IsBegun) {
            IsBegun = true;
            Begin();
        }
        float pass = OnePass();
        float whole = Whole();
        time = std::clamp(time, 0.0f, whole);
        // A pass that has just ended still shows its end.
        int round =
            pass <= 0 ? std::max(Loops, 1) - 1 : std::max(static_cast<int>(std::ceil((time - 1e-5f) / pass)) - 1, 0);
        float part = pass <= 0 ? 1 : std::min((time - static_cast<float>(round) * pass) / pass, 1.0f);
        if (time >= whole) part = 1;
        for (; Round < round; ++Round) {  // anything at the end of a pass happens before the next one
            Apply(IsYoyo && Round % 2 == 1 ? 0 : 1);
            if (!IsYoyo) NextRound();
        }
        Round = round;
        if (IsYoyo && round % 2 == 1) part = 1 - part;
        Apply(Eased(Curve, part));
        if (Updated) Updated();
    }
    virtual void NextRound() {}

    int Uses = 0;
    float Length, Delay = 0, Time = 0;
    float Speed = 0;  // units per second; if above 0, the length depends on the distance
    int Loops = 1, Round = 0;
    bool IsYoyo = false, IsBegun = false, IsPaused = false, IsUnscaled = false, IsNested = false, IsOver = false;
    Ease Curve = Ease::OutQuad;
    LifeBlock* Life;
    Delegate<void()> Completed, Killed, Updated;
};

namespace {

using Core = Tween::Core;

std::vector<Core*>& Running() {
    static auto& running = *new std::vector<Core*>;
    return running;
}

float Checked(float seconds) {
    if (!(seconds >= 0)) throw ArgumentOutOfRangeError("A tween can't take " + std::to_string(seconds) + " seconds");
    return seconds;
}

/// From the current value to a given one; `Relative`: by that much.
template <class T, class Get, class Set> struct Change final : Core {
    Change(const Lifetime& target, T to, float seconds, Get get, Set set, bool isRelative)
        : Core(&target, Checked(seconds)), To(to), Read(get), Write(set), IsRelative(isRelative) {}
    void Begin() override {
        if (!HasStart) From = Read();
        if (IsRelative) To = From + To;
        if constexpr (std::is_same_v<T, float>) {
            if (Speed > 0) Length = std::abs(To - From) / Speed;
        } else if constexpr (!std::is_same_v<T, Color>) {
            if (Speed > 0) Length = glm::length(To - From) / Speed;
        }
    }
    void Apply(float part) override { Write(part == 1 ? To : From + (To - From) * part); }
    void SetStart(float value) override {
        if constexpr (std::is_same_v<T, float>) {
            From = value;
            HasStart = true;
            Write(value);
        } else {
            Core::SetStart(value);
        }
    }
    T From{}, To;
    Get Read;
    Set Write;
    bool IsRelative, HasStart = false;
};

template <class T, class Get, class Set>
Core* MakeChange(const Lifetime& target, T to, float seconds, Get get, Set set, bool isRelative = false) {
    return new Change<T, Get, Set>(target, to, seconds, get, set, isRelative);
}

/// A custom change: do(part, isStart); at the start it can store the current values.
template <class Act> struct Acting final : Core {
    Acting(const Lifetime& target, float seconds, Act act) : Core(&target, Checked(seconds)), Do(act) {}
    void Begin() override { Do(0, true); }
    void Apply(float part) override { Do(part, false); }
    Act Do;
};
template <class Act> Core* MakeActing(const Lifetime& target, float seconds, Act act) {
    return new Acting<Act>(target, seconds, act);
}

/// A callback that knows whether its owner still exists.
template <class... Args> struct Listener : Delegate<void(Args...)> {
    explicit Listener(Delegate<void(Args...)> callback) : Delegate<void(Args...)>(std::move(callback)) {}
    using DelegateBase::IsSilent;
};

struct Telling final : Core {
    Telling(float from, float to, float seconds, Delegate<void(float)> set)
        : Core(nullptr, Checked(seconds)), Start(from), End(to), Set(std::move(set)) {}
    void Begin() override {
        if (Speed > 0) Length = std::abs(End - Start) / Speed;
    }
    void Apply(float part) override { Set(part == 1 ? End : Start + (End - Start) * part); }
    bool IsGone() const override { return Set.IsSilent(); }
    float Start, End;
    Listener<float> Set;
};

struct Calling final : Core {
    explicit Calling(Delegate<void()> callback) : Core(nullptr, 0), Callback(std::move(callback)) {}
    void Apply(float) override {
        if (!std::exchange(HasCalled, true)) Callback();
    }
    void Reset() { HasCalled = false; }
    bool ChangesNothing() const override { return Callback.IsSilent(); }
    Listener<> Callback;
    bool HasCalled = false;
};

struct Row final : Core {
    struct Part {
        float At;
        Core* Of;
    };
    Row() : Core(nullptr, 0) { Curve = Ease::Linear; }
    ~Row() override {
        for (const Part& part : Parts) part.Of->Release();
    }
    float OnePass() const override { return Length; }
    /// An endless one would go on after all its targets are gone. Others reach their end, and report it.
    bool IsGone() const override { return Loops < 0 && !Parts.empty() && ChangesNothing(); }
    bool ChangesNothing() const override {
        return std::all_of(Parts.begin(), Parts.end(), [](const Part& part) { return part.Of->ChangesNothing(); });
    }
    void Add(float at, Core* part) {
        if (part->IsNested) throw InvalidOperationError("A tween can only be in one sequence");
        part->IsNested = true;
        part->Hold();
        Parts.push_back({at, part});
        float end = at + part->Delay + std::min(part->Whole(), 1e6f);
        Length = std::max(Length, end);
    }
    void Apply(float progress) override {
        float time = progress * Length;
        if (time >= Last) {
            for (const Part& part : Parts) {
                float local = time - part.At - part.Of->Delay;
                if (local < 0 || (part.Of->IsOver && local >= part.Of->Whole())) continue;
                part.Of->Seek(local);
                part.Of->IsOver = local >= part.Of->Whole();
                if (part.Of->IsOver && part.Of->Completed) part.Of->Completed();
            }
        } else {
            for (auto part = Parts.rbegin(); part != Parts.rend(); ++part) {
                if (!part->Of->IsBegun) continue;
                part->Of->IsOver = false;
                part->Of->Seek(time - part->At - part->Of->Delay);
            }
        }
        Last = time;
    }
    void NextRound() override {  // from the start again, with the original values
        Last = 0;
        for (auto part = Parts.rbegin(); part != Parts.rend(); ++part) {
            if (part->Of->IsBegun) part->Of->Seek(0);
            part->Of->IsOver = false;
            if (auto* calling = dynamic_cast<Calling*>(part->Of)) calling->Reset();
        }
    }
    std::vector<Part> Parts;
    float LastStart = 0, Last = 0;
};

void End(Core& core, bool isComplete) {
    if (std::exchange(core.IsOver, true)) return;
    if (isComplete && core.Completed) core.Completed();
    if (core.Killed) core.Killed();
}

void Step(Core& core) {
    if (core.IsNested || core.IsPaused || core.IsOver) return;
    if (core.IsGone()) {
        core.IsOver = true;
        return;
    }
    core.Time += core.IsUnscaled ? Clock::RealDelta() : Clock::Delta();
    if (core.Time < core.Delay) return;
    float time = core.Time - core.Delay;
    core.Seek(time);
    if (time >= core.Whole()) End(core, true);
}

const FrameHook s_update{FramePhase::Tweens, &Tween::UpdateAll};
const ResetHook s_reset{[] {
    for (Core* core : std::exchange(Running(), {})) core->Release();
}};

}  // namespace

Tween::Tween(Core* core) : _core(core) {
    _core->Hold();  // for this handle
    _core->Hold();  // for the list
    Running().push_back(core);
}
Tween::Tween(Core& running, int) : _core(&running) { _core->Hold(); }
Tween::Tween(const Tween& other) : _core(other._core) {
    if (_core != nullptr) _core->Hold();
}
Tween::Tween(Tween&& other) noexcept : _core(std::exchange(other._core, nullptr)) {}
Tween& Tween::operator=(Tween other) noexcept {
    std::swap(_core, other._core);
    return *this;
}
Tween::~Tween() {
    if (_core != nullptr) _core->Release();
}

void Tween::UpdateAll() {
    auto& running = Running();
    // Tweens made in a callback start in the next frame.
    for (std::size_t i = 0, count = running.size(); i < count && i < running.size(); ++i) {
        Core& core = *running[i];
        core.Hold();
        try {
            Step(core);
        } catch (...) {
            core.IsOver = true;
            Log::Exception(std::current_exception(), "A tween");
        }
        core.Release();
    }
    std::size_t kept = 0;
    for (std::size_t i = 0; i < running.size(); ++i) {
        Core* core = running[i];
        if (core->IsNested || core->IsOver) {
            core->Release();
        } else {
            running[kept++] = core;
        }
    }
    running.resize(kept);
}

// ---- kinds of changes

Tween Tween::Move(Transform& t, Vector3 to, float seconds) {
    return Tween(MakeChange(
        t, to, seconds, [&t] { return t.Position(); }, [&t](Vector3 v) { t.SetPosition(v); }));
}
Tween Tween::LocalMove(Transform& t, Vector3 to, float seconds) {
    return Tween(MakeChange(
        t, to, seconds, [&t] { return t.LocalPosition(); }, [&t](Vector3 v) { t.SetLocalPosition(v); }));
}
Tween Tween::LocalMoveBy(Transform& t, Vector3 way, float seconds) {
    return Tween(MakeChange(
        t, way, seconds, [&t] { return t.LocalPosition(); }, [&t](Vector3 v) { t.SetLocalPosition(v); }, true));
}
Tween Tween::Jump(Transform& t, Vector3 to, float height, float seconds) {
    return Tween(MakeActing(t, seconds, [&t, to, height, from = Vector3{0}](float part, bool isStart) mutable {
        if (isStart) {
            from = t.Position();
            return;
        }
        Vector3 place = glm::mix(from, to, part);
        place.y += height * 4 * part * (1 - part);
        t.SetPosition(place);
    }));
}
Tween Tween::Turn(Transform& t, Vector3 degrees, float seconds) {
    return Tween(MakeActing(t, seconds, [&t, degrees, from = Quaternion{1, 0, 0, 0}](float part, bool isStart) mutable {
        if (isStart) {
            from = t.LocalRotation();
        } else {
            t.SetLocalRotation(from * FromEuler(degrees * part));
        }
    }));
}
Tween Tween::Scale(Transform& t, float to, float seconds) { return Scale(t, Vector3{to}, seconds); }
Tween Tween::Scale(Transform& t, Vector3 to, float seconds) {
    return Tween(MakeChange(
        t, to, seconds, [&t] { return t.LocalScale(); }, [&t](Vector3 v) { t.SetLocalScale(v); }));
}
Tween Tween::PunchScale(Transform& t, Vector3 size, float seconds, int vibrato, float elasticity) {
    // This many half swings per second, each long enough to be seen: at least out and a little back.
    const float swings = std::max(std::floor(static_cast<float>(vibrato) * seconds), 2.0f);
    Tween tween(
        MakeActing(t, seconds, [&t, size, swings, elasticity, from = Vector3{1}](float part, bool isStart) mutable {
            if (isStart) {
                from = t.LocalScale();
                return;
            }
            float swing = std::sin(part * swings * Pi) * (1 - part);
            if (swing < 0) swing *= elasticity;
            t.SetLocalScale(part == 1 ? from : from + size * swing);
        }));
    return tween.SetEase(Ease::Linear);
}
Tween Tween::AnchoredMove(UiTransform& t, Vector2 to, float seconds) {
    return Tween(MakeChange(
        t, to, seconds, [&t] { return t.AnchoredPosition; }, [&t](Vector2 v) { t.AnchoredPosition = v; }));
}
Tween Tween::AnchoredMoveBy(UiTransform& t, Vector2 way, float seconds) {
    return Tween(MakeChange(
        t, way, seconds, [&t] { return t.AnchoredPosition; }, [&t](Vector2 v) { t.AnchoredPosition = v; }, true));
}
Tween Tween::Alpha(CanvasGroup& t, float to, float seconds) {
    return Tween(MakeChange(
        t, to, seconds, [&t] { return t.Alpha; }, [&t](float v) { t.Alpha = v; }));
}
Tween Tween::Alpha(Graphic& t, float to, float seconds) {
    return Tween(MakeChange(
        t, to, seconds, [&t] { return t.Color.A; }, [&t](float v) { t.Color.A = v; }));
}
Tween Tween::Tint(Graphic& t, Color to, float seconds) {
    return Tween(MakeActing(t, seconds, [&t, to, from = Color{}](float part, bool isStart) mutable {
        if (isStart) {
            from = t.Color;
            return;
        }
        auto mix = [part](float a, float b) { return a + (b - a) * part; };
        t.Color = {mix(from.R, to.R), mix(from.G, to.G), mix(from.B, to.B), mix(from.A, to.A)};
    }));
}
Tween Tween::Fill(Image& t, float to, float seconds) {
    return Tween(MakeChange(
        t, to, seconds, [&t] { return t.Amount; }, [&t](float v) { t.Amount = v; }));
}
Tween Tween::Value(float from, float to, float seconds, Delegate<void(float)> set) {
    return Tween(new Telling(from, to, seconds, std::move(set)));
}

// ---- sequences

Tween Tween::Sequence() { return Tween(new Row); }

namespace {
Row& RowOf(Core* core) {
    auto* row = dynamic_cast<Row*>(core);
    if (row == nullptr) throw InvalidOperationError("Only a sequence takes further tweens");
    return *row;
}
}  // namespace

Tween& Tween::Append(Tween tween) {
    Row& row = RowOf(_core);
    row.LastStart = row.Length;
    row.Add(row.LastStart, tween._core);
    return *this;
}
Tween& Tween::Join(Tween tween) {
    Row& row = RowOf(_core);
    row.Add(row.LastStart, tween._core);
    return *this;
}
Tween& Tween::Insert(float at, Tween tween) {
    RowOf(_core).Add(Checked(at), tween._core);
    return *this;
}
Tween& Tween::AppendInterval(float seconds) {
    Row& row = RowOf(_core);
    row.LastStart = row.Length += Checked(seconds);
    return *this;
}
Tween& Tween::AppendCallback(Delegate<void()> callback) { return Append(Tween(new Calling(std::move(callback)))); }

// ---- settings

Tween& Tween::SetEase(Ease ease) {
    _core->Curve = ease;
    return *this;
}
Tween& Tween::SetDelay(float seconds) {
    _core->Delay = Checked(seconds);
    return *this;
}
Tween& Tween::SetLoops(int count, bool yoyo) {
    _core->Loops = count == 0 ? 1 : count;
    _core->IsYoyo = yoyo;
    return *this;
}
Tween& Tween::SetSpeed(float unitsPerSecond) {
    _core->Speed = unitsPerSecond;
    return *this;
}
Tween& Tween::SetUnscaled(bool unscaled) {
    _core->IsUnscaled = unscaled;
    return *this;
}
Tween& Tween::From(float value) {
    _core->SetStart(value);
    return *this;
}
Tween& Tween::OnComplete(Delegate<void()> callback) {
    _core->Completed = std::move(callback);
    return *this;
}
Tween& Tween::OnKill(Delegate<void()> callback) {
    _core->Killed = std::move(callback);
    return *this;
}
Tween& Tween::OnUpdate(Delegate<void()> callback) {
    _core->Updated = std::move(callback);
    return *this;
}

bool Tween::IsActive() const { return _core != nullptr && !_core->IsOver && !_core->IsGone(); }
bool Tween::IsPlaying() const { return IsActive() && !_core->IsPaused; }
void Tween::Pause() {
    if (_core != nullptr) _core->IsPaused = true;
}
void Tween::Play() {
    if (_core != nullptr) _core->IsPaused = false;
}
void Tween::Kill(bool complete) {
    if (!IsActive()) return;
    Tween kept = *this;
    // An endless one has no end to jump to, so it stays where it is.
    if (complete && _core->Loops > 0) kept._core->Seek(kept._core->Whole());
    End(*kept._core, complete);
}

void Tween::KillAllOf(const Lifetime& target, bool complete) {
    for (Core* core : std::vector<Core*>(Running())) {
        if (core->Life == &target.Life() && !core->IsNested) Tween(*core, 0).Kill(complete);
    }
}
void Tween::KillAll() {
    for (Core* core : Running()) core->IsOver = true;
}

}  // namespace engine
