#include "engine/base/Lifetime.h"

namespace engine {

void OwnedFrame::Leave() {
    if (_slot == nullptr) return;
    *_slot = _next;
    if (_next != nullptr) _next->_slot = _slot;
    _next = nullptr;
    _slot = nullptr;
}

void Lifetime::Adopt(OwnedFrame& frame) {
    frame.Leave();
    frame._next = _frames;
    frame._slot = &_frames;
    if (_frames != nullptr) _frames->_slot = &frame._next;
    _frames = &frame;
}

void Lifetime::EndTasks() {
    while (_frames != nullptr) {
        OwnedFrame& frame = *_frames;
        frame.Leave();
        frame.EndByOwner();
    }
}

void Lifetime::EndLife() {
    Life().Ended = true;
    EndTasks();
}

Lifetime::~Lifetime() {
    EndTasks();
    if (_life == nullptr) return;
    _life->Ended = true;
    _life->Release();
}

}  // namespace engine
