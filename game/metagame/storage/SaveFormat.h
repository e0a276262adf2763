#pragma once

namespace engine {
class MessagePackReader;
class MessagePackWriter;
struct Type;
}  // namespace engine

namespace game {
using namespace engine;

/// How the saved game's objects become bytes. Saves of all versions have this form, so it never changes.
///
/// A record is a map from its members' names to their values; a member missing from a save keeps its default, and
/// unknown names are skipped. Ids, resources and contents are lists of their members. Where any kind of resource or
/// content may occur, a number says which one it is; the numbers are in the source.
void WriteSaved(const Type& type, const void* value, MessagePackWriter& writer);
/// Reads into a new object. A missing value becomes a new record, or is left out of its list.
void ReadSaved(const Type& type, void* value, MessagePackReader& reader);

}  // namespace game
