#include "engine/container/ContainerBuilder.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/container/Container.h"
#include "engine/scene/SceneObject.h"

namespace engine {

Registration::~Registration() {
    for (const Argument& argument : Arguments) argument.Free(argument.Value);
}

void AddFace(Registration& registration, const ServiceFace& face) {
    for (const ServiceFace& known : registration.Faces) {
        if (known.Key == face.Key) return;
    }
    registration.Faces.push_back(face);
}

Registration& ContainerBuilder::Add(ServiceKey self) {
    Registration& registration = _registrations.emplace_back();
    registration.Self = self;
    registration.Order = static_cast<int>(_registrations.size());
    return registration;
}

Registration& ContainerBuilder::AddGiven(ServiceKey self, void* instance) {
    if (instance == nullptr) throw ArgumentNullError("The container was given no " + NameOf(self));
    Registration& registration = Add(self);
    registration.Instance = instance;
    _steps.push_back({&registration, {}});
    return registration;
}

Registration& ContainerBuilder::AddCopy(ServiceKey self, const void* source, Registration::Copier copy) {
    Registration& registration = Add(self);
    registration.Source = source;
    registration.Copy = copy;
    _steps.push_back({&registration, {}});
    return registration;
}

void ContainerBuilder::OnBuilt(std::function<void(IObjectResolver&)> call) {
    _steps.push_back({nullptr, std::move(call)});
}

std::unique_ptr<IObjectResolver> ContainerBuilder::Build(IObjectResolver* parent) {
    auto container = std::make_unique<Container>(std::exchange(_registrations, {}), dynamic_cast<Container*>(parent));
    container->Begin(std::exchange(_steps, {}));
    return container;
}

}  // namespace engine
