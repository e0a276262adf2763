#pragma once
#include <exception>

namespace game {

/// For cleaning up: runs every step even if one of them fails. The first error is thrown at the end.
class AllOf {
public:
    template <class Step> void Do(const Step& step) {
        try {
            step();
        } catch (...) {
            Keep();
        }
    }
    void Keep() {  // to be called in a catch block, for steps that wait
        if (_first == nullptr) _first = std::current_exception();
    }
    void ThrowFirst() const {
        if (_first != nullptr) std::rethrow_exception(_first);
    }

private:
    std::exception_ptr _first;
};

}  // namespace game
