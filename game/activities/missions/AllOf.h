#pragma once
#include <exception>

namespace game {

/// Cleaning up: every step is done, whichever of them fails. The first error is passed on at the end.
class AllOf {
public:
    template <class Step> void Do(const Step& step) {
        try {
            step();
        } catch (...) {
            Keep();
        }
    }
    void Keep() {  // inside a catch, for steps that wait
        if (_first == nullptr) _first = std::current_exception();
    }
    void ThrowFirst() const {
        if (_first != nullptr) std::rethrow_exception(_first);
    }

private:
    std::exception_ptr _first;
};

}  // namespace game
