#pragma once
#include <stdexcept>
#include <string>
#include <utility>

namespace engine {

/// One class per kind of failure; the texts are the game's own.
struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct ArgumentError : Error {
    using Error::Error;
    ArgumentError(const std::string& message, std::string argument) : Error(message), Argument(std::move(argument)) {}
    std::string Argument;  // its name, if the thrower gives it
};
struct ArgumentNullError : ArgumentError {
    using ArgumentError::ArgumentError;
};
struct ArgumentOutOfRangeError : ArgumentError {
    using ArgumentError::ArgumentError;
};
struct InvalidOperationError : Error {
    using Error::Error;
};
struct KeyNotFoundError : Error {
    using Error::Error;
};
struct InvalidCastError : Error {
    using Error::Error;
};
struct NotImplementedError : Error {
    using Error::Error;
};
struct OperationCancelledError : Error {
    OperationCancelledError() : Error("The operation was canceled.") {}
    using Error::Error;
};

}  // namespace engine
