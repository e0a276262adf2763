#pragma once
#include <string>
#include <string_view>

namespace engine {

/// A document with changes applied; both are objects. A member of the change replaces the member of the same name;
/// objects are merged, null removes a member, and a different "$type" replaces the whole object.
///
/// A list replaces a list. An object changes single entries of a list, each under its name: the value of its "Id", or
/// else of its first member. An unknown name adds an entry, null removes one:
///   {"Characters": {"Player": {"Damage": 12}, "Old": null, "New": {"Damage": 7}}}
/// Throws a JsonError if something can't be read or merged.
std::string MergeJson(std::string_view document, std::string_view change);
/// An object's text without comments; throws a JsonError if it isn't an object.
std::string PlainJson(std::string_view document);

}  // namespace engine
