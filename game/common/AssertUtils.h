/*
 * Offers checks that return quietly or throw. The templates evaluate the condition for the
 * caller's type and leave the message to the private functions, which are shared by all types. A
 * check of a value first checks the name it was given, since the error text is built from it. The
 * range checks also compare their own bounds before looking at the value.
 */
#pragma once
#include <optional>
#include <string_view>

#include "engine/base/Format.h"
#include "engine/base/TextId.h"

namespace game {
using namespace engine;

/// Checks arguments and preconditions. A failed check throws an error that names the argument.
struct AssertUtils {
    /// Returns the argument, so that a constructor can check and keep it in one go:
    ///   _storage(AssertUtils::NotNull(storage, "storage"))
    template <class T> static T& NotNull(T* argument, const char* argumentName) {
        CheckName(argumentName);
        if (argument == nullptr) FailNull(argumentName);
        return *argument;
    }
    // Pointers are excluded here, so they go to the overload above and come back as a reference to
    // the object itself.
    template <class T>  // a shared object, a Ref, a callback
        requires(!std::is_pointer_v<T>)
    static const T& NotNull(const T& argument, const char* argumentName) {
        CheckName(argumentName);
        // Anything that converts to false counts as null, so a plain number 0 would fail too.
        if (!argument) FailNull(argumentName);
        // This refers to the caller's argument: copy it if that was a temporary.
        return argument;
    }

    static std::string_view NotEmpty(std::string_view argument, const char* argumentName);
    static std::string_view NotEmpty(std::optional<std::string_view> argument, const char* argumentName);
    static std::string_view NotEmpty(const TextId& argument, const char* argumentName) {
        return NotEmpty(argument.Value(), argumentName);
    }
    // A string literal lands here too. A null pointer becomes an empty optional, because a
    // string_view must not be built from it; the error is then the one for null.
    static std::string_view NotEmpty(const char* argument, const char* argumentName) {
        return NotEmpty(argument == nullptr ? std::nullopt : std::optional<std::string_view>(argument), argumentName);
    }

    static void IsValidArg(bool condition, const char* argumentName,
                           std::string_view errorMessage = "Invalid value of argument");

    template <class T> static void Less(T value1, const char* name1, T value2, const char* name2) {
        Compare(value1 < value2, name1, "less than", name2);
    }
    template <class T> static void Greater(T value1, const char* name1, T value2, const char* name2) {
        // Written with the operands swapped, so the type needs only operator<.
        Compare(value2 < value1, name1, "bigger than", name2);
    }
    template <class T> static void LessOrEqual(T value1, const char* name1, T value2, const char* name2) {
        Compare(value1 <= value2, name1, "less than or equal to", name2);
    }
    template <class T> static void GreaterOrEqual(T value1, const char* name1, T value2, const char* name2) {
        Compare(value1 >= value2, name1, "greater than or equal to", name2);
    }
    template <class T> static void InRange(T value, const char* name, T min, T max) {
        CheckName(name);
        // Equal bounds are allowed: 5 is in [5, 5]. Swapped bounds throw an InvalidOperationError
        // about min and max, whatever the value is.
        LessOrEqual(min, "min", max, "max");
        // Asking whether the value is inside, and negating that, also rejects NaN, for which every
        // such comparison is false.
        if (!(value >= min && value <= max))
            FailRange("The argument value must be in range [{0}, {1}].", name, min, max);
    }
    template <class T> static void InRangeExclusive(T value, const char* name, T min, T max) {
        CheckName(name);
        // Here the bounds must differ, as nothing lies strictly between equal ones.
        Less(min, "min", max, "max");
        if (!(value > min && value < max)) FailRange("The argument value must be in range ({0}, {1}).", name, min, max);
    }

private:
    static void CheckName(const char* argumentName);
    static void Compare(bool holds, const char* name1, const char* relation, const char* name2);
    // As this doesn't return, NotNull() can go on to use the argument without another test.
    [[noreturn]] static void FailNull(const char* argumentName);
    [[noreturn]] static void FailRange(const char* message, const char* name, FormatValue min, FormatValue max);
};

}  // namespace game
