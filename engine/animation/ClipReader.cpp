/*
 * Reads clips from text and turns their keys into evenly spaced poses. A `clip` line ends the clip
 * before it and begins a new one; the lines after it add events, tracks and channel curves. The
 * curves gather in _now until End completes a gait's second half, bakes the poses and stores clip
 * and curves by name. The stored curves serve `like` and `mirror`, so a clip can build only on
 * ones already ended.
 */
#include "engine/animation/ClipReader.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/AnimatedProperty.h"
#include "engine/base/Geometry.h"

namespace engine {

namespace {

constexpr float PosesPerSecond = 50;
// Each row adds up to 1, so the joints together make the whole turn: a torso of 20 degrees is
// split into 6, 7 and 7.
constexpr float TorsoShares[] = {0.3f, 0.35f, 0.35f}, HeadShares[] = {0.4f, 0.6f};

struct ChannelName {
    const char* Word;
    int Channel;
    bool HasSides;
};

// About x first, then z, then y.
Quaternion Turn(Vector3 degrees) {
    // A quaternion takes half the angle, hence the 2.
    Vector3 half = degrees / (2 * DegreesPerRadian);
    Quaternion x(std::cos(half.x), std::sin(half.x), 0, 0), y(std::cos(half.y), 0, std::sin(half.y), 0),
        z(std::cos(half.z), 0, 0, std::sin(half.z));
    return y * z * x;
}

}  // namespace

// Mirrors left and right: a place changes its x, a turn keeps the part about x and reverses the
// others. An arm at (2, 0, -7) becomes (2, 0, 7).
Vector3 ClipReader::Mirrored(int channel, Vector3 value) {
    return IsPlace(channel) ? Vector3(-value.x, value.y, value.z) : Vector3(value.x, -value.y, -value.z);
}

KeyCurve ClipReader::Mirrored(int channel, KeyCurve curve) {
    for (KeyCurve::Key& key : curve.Keys) key.Value = Mirrored(channel, key.Value);
    return curve;
}

void ClipReader::Read(std::string_view text, std::string_view file) {
    for (const Statement& line : ReadStatements(text, file)) {
        const std::string& word = line.Words[0];
        if (word == "clip") {
            End();
            Begin(line);
        } else if (_clip == nullptr) {
            line.Fail("a file begins with a clip");
        } else if (word == "event" || word == "call") {
            ReadEvent(line);
        } else if (word == "at") {
            ReadTrack(line);
        } else {
            ReadChannel(line);
        }
    }
    End();
}

void ClipReader::Begin(const Statement& line) {
    const std::string& name = line.Word(1, "the clip's name");
    if (_clips.contains(name)) line.Fail("there is a clip " + name + " already");
    _clip = std::make_unique<AnimationClip>();
    _clip->_name = name;
    _clip->_length = line.Number(2, "the clip's length");
    if (!(_clip->_length > 0)) line.Fail("a clip needs a length above 0");
    // Neither keys nor marks may carry over from the clip before.
    _now = {};
    _isOwn = {};
    for (std::size_t i = 3; i < line.Words.size(); ++i) {
        const std::string& word = line.Words[i];
        if (word == "loop") {
            _clip->_loops = true;
        } else if (word == "gait") {
            _clip->_loops = _clip->_isGait = true;
        } else if (word == "speed") {
            _clip->_rootSpeed = line.Number(++i, "the speed");
        } else if (word == "like" || word == "mirror") {
            auto other = _curves.find(line.Word(++i, "the other clip"));
            // Fail must not return: the iterator is used right after it.
            if (other == _curves.end()) line.Fail("there is no clip " + line.Words[i] + " before this one");
            // Copies curves only, not length, looping or tracks. They were stored after a gait's
            // second half was added, and _isOwn stays false for them, so StepWithBothFeet won't
            // add it twice. A channel line further down replaces the whole curve.
            _now = other->second;
            if (word == "like") continue;
            for (int channel = 0; channel < ChannelCount; ++channel) {
                // The middle channels come before Arm and mirror themselves. From Arm on, left and
                // right alternate, and ^ 1 swaps the two of a pair.
                int source = channel < Arm ? channel : Arm + ((channel - Arm) ^ 1);
                _now[channel] = Mirrored(channel, other->second[source]);
            }
            // Only `mirror` takes over the events too; `like` has gone on to the next word by now.
            for (const ClipEvent& event : _clips.find(other->first)->second->_events) _clip->_events.push_back(event);
        } else {
            line.Fail("unknown word " + word);
        }
    }
}

// "0 1 2 3,.5 4 5 6": the time, then the values; missing ones are 0.
KeyCurve ClipReader::ReadKeys(const Statement& line, std::size_t first) {
    KeyCurve curve;
    // Where the next number goes: -1 is the time of a new key, 0 to 2 its values. A comma may
    // stand within a word: in "3,.5" the 3 is still the first key's last value and .5 the next
    // key's time.
    int values = -1;
    for (std::size_t i = first; i < line.Words.size(); ++i) {
        std::string_view rest = line.Words[i];
        while (true) {
            std::size_t comma = rest.find(',');
            float number = 0;
            if (!ToNumber(rest.substr(0, comma), number)) line.Fail("no number: " + line.Words[i]);
            if (values < 0) {
                if (number < 0 || number > 1) line.Fail("a key's time is a share of the clip");
                if (!curve.Keys.empty() && number <= curve.Keys.back().Time) line.Fail("the keys are out of order");
                curve.Keys.push_back({number});
            } else if (values < 3) {
                curve.Keys.back().Value[values] = number;
            } else {
                line.Fail("a key has at most three values");
            }
            ++values;
            if (comma == rest.npos) break;
            values = -1;
            rest.remove_prefix(comma + 1);
        }
    }
    if (curve.Keys.empty()) line.Fail("there is no key");
    return curve;
}

void ClipReader::ReadChannel(const Statement& line) {
    static constexpr ChannelName Names[] = {{"hip", Hip, false},   {"hipr", HipTurn, false}, {"torso", Torso, false},
                                            {"head", Head, false}, {"root", Root, false},    {"arm", Arm, true},
                                            {"fore", Fore, true},  {"hand", Hand, true},     {"foot", Foot, true},
                                            {"roll", Roll, true}};
    std::string_view word = line.Words[0];
    for (const ChannelName& name : Names) {
        std::string_view side = word.substr(std::min(word.size(), std::string_view(name.Word).size()));
        // A longer name isn't caught by a shorter one: "hipr" begins with "hip", but leaves "r",
        // which is no side, so the search goes on.
        if (!word.starts_with(name.Word) || !(side.empty() || (name.HasSides && (side == "L" || side == "R"))))
            continue;
        KeyCurve curve = ReadKeys(line, 1);
        if (side == "R") {
            _now[name.Channel + 1] = std::move(curve);
            _isOwn[name.Channel + 1] = true;
        } else {
            // Without a side the keys are those of the left, and the right gets them mirrored.
            // This must come before the curve is moved away.
            if (name.HasSides && side.empty()) {
                _now[name.Channel + 1] = Mirrored(name.Channel, curve);
                _isOwn[name.Channel + 1] = true;
            }
            _now[name.Channel] = std::move(curve);
            _isOwn[name.Channel] = true;
        }
        return;
    }
    line.Fail("there is no channel " + std::string(word));
}

void ClipReader::ReadEvent(const Statement& line) {
    ClipEvent event;
    event.IsCall = line.Words[0] == "call";
    event.Name = line.Word(1, "the event's name");
    event.Time = line.Number(2, "the event's time");
    if (event.Time < 0 || event.Time > 1) line.Fail("an event's time is a share of the clip");
    if (line.Words.size() > 3) event.Text = line.Words[3];
    _clip->_events.push_back(std::move(event));
}

void ClipReader::ReadTrack(const Statement& line) {
    ClipTrack track;
    track.Path = line.Word(1, "the object's path");
    // An empty path stands for the object itself.
    if (track.Path == ".") track.Path.clear();
    track.Property = AnimatedProperty::Find(line.Word(2, "the property"));
    if (track.Property == nullptr) line.Fail("nothing can move the property " + line.Words[2]);
    track.Values = ReadKeys(line, 3);
    track.Values.FindSlopes(false);
    _clip->_tracks.push_back(std::move(track));
}

// The file gives the legs' channels for the left leg, and those of the middle for half a cycle.
void ClipReader::StepWithBothFeet() {
    for (int channel = 0; channel < ChannelCount; ++channel) {
        // Inherited curves already have both halves.
        if (!_isOwn[channel]) continue;
        auto& keys = _now[channel].Keys;
        if (channel < Arm) {
            // The size is taken beforehand, as the loop adds keys. A middle key at 0.1 gets a
            // mirrored one at 0.6, for the step with the other foot.
            std::size_t half = keys.size();
            for (std::size_t i = 0; i < half; ++i) {
                if (keys[i].Time < 0.5f) keys.push_back({keys[i].Time + 0.5f, Mirrored(channel, keys[i].Value)});
            }
        } else if ((channel - Arm) % 2 == 1) {
            // The right side does the same as the left half a cycle later: 0.1 becomes 0.6, and
            // 0.7 becomes 0.2. That breaks the order of the keys, so they are sorted afterwards.
            for (KeyCurve::Key& key : keys) key.Time += key.Time < 0.5f ? 0.5f : -0.5f;
        }
        std::sort(keys.begin(), keys.end(), [](auto& a, auto& b) { return a.Time < b.Time; });
    }
}

Pose ClipReader::PoseAt(float time) const {
    Pose pose{};
    Vector3 torso = _now[Torso].At(time), head = _now[Head].At(time);
    // Counts on the joints of torso and neck following each other in Pose, as the sides below do
    // on right coming after left.
    for (int i = 0; i < 3; ++i) pose.Turns[Pose::Spine + i] = Turn(torso * TorsoShares[i]);
    for (int i = 0; i < 2; ++i) pose.Turns[Pose::Neck + i] = Turn(head * HeadShares[i]);
    pose.HipsAt = _now[Hip].At(time);
    pose.Turns[Pose::Hips] = Turn(_now[HipTurn].At(time));
    for (int side = 0; side < 2; ++side) {
        pose.Turns[Pose::LeftUpperArm + side] = Turn(_now[Arm + side].At(time));
        pose.Turns[Pose::LeftLowerArm + side] = Turn(_now[Fore + side].At(time));
        pose.Turns[Pose::LeftHand + side] = Turn(_now[Hand + side].At(time));
        pose.FeetAt[side] = _now[Foot + side].At(time);
        pose.Turns[Pose::LeftFoot + side] = Turn(_now[Roll + side].At(time));
    }
    return pose;
}

void ClipReader::BakePoses() {
    // The stance for channels without keys; the right side gets it mirrored. Root isn't among
    // them, so a clip without root keys gets no root places.
    static const std::pair<int, Vector3> Standing[] = {
        {Hip, {0, -0.02f, 0}}, {HipTurn, {0, 0, 0}}, {Torso, {0, 0, 0}},    {Head, {0, 0, 0}}, {Arm, {2, 0, -7}},
        {Fore, {-14, 0, 0}},   {Hand, {0, 0, 0}},    {Foot, {-0.1f, 0, 0}}, {Roll, {0, -8, 0}}};
    for (auto [channel, value] : Standing) {
        if (_now[channel].Keys.empty()) _now[channel].Keys = {{0, value}};
        if (channel >= Arm && _now[channel + 1].Keys.empty()) {
            _now[channel + 1].Keys = {{0, Mirrored(channel, value)}};
        }
    }
    for (int channel = 0; channel < ChannelCount; ++channel) {
        _now[channel].FindSlopes(_clip->_loops && channel != Root, channel != Root);
    }
    // A clip of 1 s gets 50 steps and so 51 poses, with one at each end; very short ones still get
    // 8 steps.
    int steps = std::max(8, static_cast<int>(std::lround(_clip->_length * PosesPerSecond)));
    for (int i = 0; i <= steps; ++i) {
        float time = static_cast<float>(i) / steps;
        // The last pose of a loop is taken from time 0, so that the end meets the start exactly.
        // Root below is still read at the real time, as its way doesn't return to the start.
        Pose pose = PoseAt(_clip->_loops && i == steps ? 0 : time);
        if (i > 0) {  // the nearer of the two equal quaternions, so playback needn't check
            for (int joint = 0; joint < Pose::JointCount; ++joint) {
                Quaternion &turn = pose.Turns[joint], &last = _clip->_poses.back().Turns[joint];
                if (turn.w * last.w + turn.x * last.x + turn.y * last.y + turn.z * last.z < 0) turn = -turn;
            }
        }
        _clip->_poses.push_back(pose);
        if (!_now[Root].Keys.empty()) _clip->_root.push_back(_now[Root].At(time));
    }
}

void ClipReader::End() {
    if (_clip == nullptr) return;
    // Inherited curves count as well. A clip with nothing but tracks and events gets no poses.
    if (std::any_of(_now.begin(), _now.end(), [](const KeyCurve& curve) { return !curve.Keys.empty(); })) {
        if (_clip->_isGait) StepWithBothFeet();
        BakePoses();
    }
    // Copied before _clip is moved away. The move leaves _clip empty, so another End does nothing.
    std::string name = _clip->_name;
    _curves[name] = std::move(_now);
    _clips[name] = std::move(_clip);
}

}  // namespace engine
