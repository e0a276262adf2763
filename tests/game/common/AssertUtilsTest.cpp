/*
 * Runs each failing check through one helper that compares the error's type, message and, for
 * argument errors, the argument's name. The messages are compared in full, so a change of wording
 * in AssertUtils breaks these tests. The last lines cover values that must pass.
 */
#include "game/common/AssertUtils.h"

#include <gtest/gtest.h>

#include <functional>
#include <limits>
#include <memory>

#include "engine/base/Errors.h"

namespace game {
namespace {

// An error of an unrelated type is not caught here and fails the calling test.
template <class Kind>
void ExpectFailure(const std::function<void()>& check, const std::string& message, const std::string& argument = "") {
    try {
        check();
        ADD_FAILURE() << "passes, but not with: " << message;
    } catch (const Kind& error) {
        EXPECT_EQ(error.what(), message);
        // Decided at compile time, since Kind need not have an Argument member.
        if constexpr (std::is_base_of_v<ArgumentError, Kind>) EXPECT_EQ(error.Argument, argument);
    }
}

TEST(AssertUtils, NamesTheWrongArgument) {
    int* none = nullptr;
    int value = 3;
    ExpectFailure<ArgumentNullError>([&] { AssertUtils::NotNull(none, "a"); }, "Argument 'a' can't be null.", "a");
    // The value is fine here; the missing name is itself reported as the null argument.
    ExpectFailure<ArgumentNullError>([&] { AssertUtils::NotNull(&value, nullptr); }, "Value cannot be null.",
                                     "argumentName");
    ExpectFailure<ArgumentNullError>([&] { AssertUtils::NotNull(std::shared_ptr<int>(), "a"); },
                                     "Argument 'a' can't be null.", "a");
    // A text without a value counts as null, whereas "" counts as empty and gives a different
    // error.
    ExpectFailure<ArgumentNullError>([&] { AssertUtils::NotEmpty(TextId::WithoutValue(), "a"); },
                                     "Argument 'a' can't be null.", "a");
    ExpectFailure<ArgumentError>([&] { AssertUtils::NotEmpty("", "a"); }, "Argument 'a' can't be empty.", "a");
    ExpectFailure<ArgumentError>([&] { AssertUtils::IsValidArg(false, "a"); }, "Invalid value of argument", "a");
    ExpectFailure<InvalidOperationError>([&] { AssertUtils::Greater(0, "dataset count", 0, "zero"); },
                                         "The dataset count value must be bigger than the zero value");
    ExpectFailure<ArgumentOutOfRangeError>([&] { AssertUtils::InRange(11, "a", 1, 10); },
                                           "The argument value must be in range [1, 10].", "a");
    // Equal bounds leave nothing between them, so the range is rejected before the value matters.
    ExpectFailure<InvalidOperationError>([&] { AssertUtils::InRangeExclusive(5, "a", 5, 5); },
                                         "The min value must be less than the max value");
    // NaN compares false with both bounds, so testing only for "below min or above max" would let
    // it through.
    ExpectFailure<ArgumentOutOfRangeError>(
        [&] { AssertUtils::InRange(std::numeric_limits<float>::quiet_NaN(), "a", 0.5f, 1.0f); },
        "The argument value must be in range [0.5, 1].", "a");
    // The check returns a reference to the object itself, so it can be used inline.
    EXPECT_EQ(&AssertUtils::NotNull(&value, "a"), &value);
    EXPECT_EQ(AssertUtils::NotEmpty(TextId(" "), "a"), " ");
    // Bounds are inclusive here, so equal bounds still admit one value.
    AssertUtils::InRange(5, "a", 5, 5);
}

}  // namespace
}  // namespace game
