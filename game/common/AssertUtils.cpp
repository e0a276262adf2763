/*
 * Holds the parts of the checks that need no template: the text checks, the comparison of two
 * named values and the throwing of errors. The templates in the header pass their results here.
 */
#include "game/common/AssertUtils.h"

#include <string>

#include "engine/base/Errors.h"

namespace game {

std::string_view AssertUtils::NotEmpty(std::string_view argument, const char* argumentName) {
    CheckName(argumentName);
    if (argument.empty()) {
        throw ArgumentError(std::string("Argument '") + argumentName + "' can't be empty.", argumentName);
    }
    return argument;
}

std::string_view AssertUtils::NotEmpty(std::optional<std::string_view> argument, const char* argumentName) {
    // A missing text fails in NotNull() with a null error; a present but empty one fails in the
    // other overload with an argument error.
    return NotEmpty(*NotNull(argument, argumentName), argumentName);
}

void AssertUtils::IsValidArg(bool condition, const char* argumentName, std::string_view errorMessage) {
    if (!condition) throw ArgumentError(std::string(errorMessage), argumentName);
}

void AssertUtils::CheckName(const char* argumentName) {
    // The name goes into a std::string in the messages, which must not be built from a null
    // pointer.
    if (argumentName == nullptr) throw ArgumentNullError("Value cannot be null.", "argumentName");
}

void AssertUtils::Compare(bool holds, const char* name1, const char* relation, const char* name2) {
    // Names are checked even if the comparison holds, so a missing name shows up at the first
    // call.
    CheckName(name1);
    CheckName(name2);
    if (!holds) {
        throw InvalidOperationError(std::string("The ") + name1 + " value must be " + relation + " the " + name2 +
                                    " value");
    }
}

void AssertUtils::FailNull(const char* argumentName) {
    throw ArgumentNullError(std::string("Argument '") + argumentName + "' can't be null.", argumentName);
}

void AssertUtils::FailRange(const char* message, const char* name, FormatValue min, FormatValue max) {
    throw ArgumentOutOfRangeError(FormatAll(message, {min, max}), name);
}

}  // namespace game
