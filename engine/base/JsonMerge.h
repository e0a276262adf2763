#pragma once
#include <string>
#include <string_view>

namespace engine {

/// A document with changes in it, both objects. A member of the change takes the place of the one of that name; of two
/// objects the members are merged, null takes one away, and another "$type" replaces the whole object.
///
/// A list is replaced by a list. An object changes single entries, each under its name: the value of its "Id", else of
/// its first member. A name that no entry has adds one, null takes one away:
///   {"Characters": {"Player": {"Damage": 12}, "Old": null, "New": {"Damage": 7}}}
/// What can't be read or merged is a JsonError.
std::string MergeJson(std::string_view document, std::string_view change);
/// An object's text without comments; a JsonError when it is none.
std::string PlainJson(std::string_view document);

}  // namespace engine
