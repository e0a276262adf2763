// expect: Construct must be public and not overloaded, else it would not be called
#include "engine/container/Injection.h"

class Car {
    void Construct(int* road);
};
engine::Injector s_injector = engine::InjectorOf<Car>();
