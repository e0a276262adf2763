/*
 * Defines the errors raised around view models: the screen and popup factories throw
 * ViewModelException when no template fits a model, and the providers throw
 * ViewModelNotFoundException when no model could be made.
 */
#pragma once
#include <string>

#include "engine/base/Errors.h"

namespace game {

struct ViewModelException : engine::Error {
    using Error::Error;
};
struct ViewModelNotFoundException : engine::Error {
    explicit ViewModelNotFoundException(const std::string& type)
        : Error("ViewModel of type (" + type + ") not found") {}
};
struct NotFoundEventException : engine::Error {
    NotFoundEventException() : Error("An event of a view model was not found") {}
    NotFoundEventException(const std::string& eventName, const std::string& type)
        : Error("Can't find event(" + eventName + " in " + type + ")") {}
};

}  // namespace game
