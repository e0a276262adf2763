#pragma once
#include <exception>

namespace game {

/// For cleaning up: runs every step, even if some fail, and throws the first error at the end.
class AllOf {
public:
    template <class Step> void Do(const Step& step) {
        try {
            step();
        } catch (...) {
            Keep();
        }
    }
    void Keep() {  // call it in a catch block, for asynchronous steps
        if (_first == nullptr) _first = std::current_exception();
    }
    void ThrowFirst() const {
        if (_first != nullptr) std::rethrow_exception(_first);
    }

private:
    std::exception_ptr _first;
};

}  // namespace game
