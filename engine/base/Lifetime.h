#pragma once
#include <cstdint>

namespace engine {

/// Shared by Refs, Delegates and the object itself; knows whether the object is still alive. Main thread only.
struct LifeBlock {
    std::uint32_t Uses = 1;
    bool Ended = false;

    void Hold() { ++Uses; }
    void Release() {
        if (--Uses == 0) delete this;
    }
};

/// A coroutine that belongs to an object and ends with it.
class OwnedFrame {
public:
    virtual void EndByOwner() = 0;

protected:
    OwnedFrame() = default;
    ~OwnedFrame() { Leave(); }
    OwnedFrame(const OwnedFrame&) = delete;
    OwnedFrame& operator=(const OwnedFrame&) = delete;
    void Leave();

private:
    friend class Lifetime;
    OwnedFrame* _next = nullptr;
    OwnedFrame** _slot = nullptr;
};

/// Base of everything others may refer to later: services, scene objects, components, stages, view models.
class Lifetime {
public:
    /// Empties every Ref to it, silences every Delegate to it, and ends its waiting tasks and routines. Called before
    /// deleting it, so before the destructor runs; a copy has its own identity.
    void EndLife();
    /// Ends only its tasks and routines: for an object that goes back to its pool.
    void EndTasks();
    bool IsEnded() const { return _life != nullptr && _life->Ended; }

    /// For Ref, Delegate and coroutines.
    LifeBlock& Life() const {
        if (_life == nullptr) _life = new LifeBlock;
        return *_life;
    }
    void Adopt(OwnedFrame& frame);

protected:
    Lifetime() = default;
    Lifetime(const Lifetime&) {}
    Lifetime& operator=(const Lifetime&) { return *this; }
    ~Lifetime();

private:
    mutable LifeBlock* _life = nullptr;
    OwnedFrame* _frames = nullptr;
};

}  // namespace engine
