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
/// A record is a map from its members' names to their values; a member that a save lacks keeps its default, and what no
/// member is called is skipped. Ids, resources and contents are lists of their members. Where any resource or any
/// content may stand, a number tells its kind; the numbers are in the source.
void WriteSaved(const Type& type, const void* value, MessagePackWriter& writer);
/// Into a new object. What stands for nothing becomes a new record, or is left out of its list.
void ReadSaved(const Type& type, void* value, MessagePackReader& reader);

}  // namespace game
