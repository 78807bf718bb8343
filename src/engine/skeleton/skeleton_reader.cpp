/*
 * Turns a figure's XML file, and those of the figures it is based on, into SkeletonData::Data or
 * an SVG picture. Read goes down to the base first and then applies one file after the other to
 * the same data, so that later files override earlier ones. Until then clips are kept as raw
 * tracks with names, because slots can still move and parts can still be added. Finish must come
 * after Read, and only once: it converts points to world units, registers the parts with PartSheet
 * and turns the raw clips into tracks with indices. ToSvg instead works on the unconverted data,
 * right after Read.
 */
#include "engine/skeleton/skeleton_reader.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/skeleton/part_sheet.h"
#include "engine/xml_file.h"

namespace {

// The figure itself has depth 0, so eight bases are accepted and the ninth is reported. This also
// ends the recursion when figures are based on each other in a circle.
constexpr int MaxBaseFigures = 8;  // A figure with more bases counts as based on itself.

constexpr std::pair<std::string_view, KeyEase> Eases[] = {
    {"linear", KeyEase::Linear}, {"smooth", KeyEase::Smooth}, {"in", KeyEase::In},    {"out", KeyEase::Out},
    {"back", KeyEase::Back},     {"bounce", KeyEase::Bounce}, {"hold", KeyEase::Hold}};

constexpr std::pair<std::string_view, TrackChannel> Channels[] = {{"turn", TrackChannel::Turn},
                                                                  {"move", TrackChannel::Move},
                                                                  {"scale", TrackChannel::Scale},
                                                                  {"tint", TrackChannel::Tint},
                                                                  {"show", TrackChannel::Show}};

// Returns a pointer into the table, or null for an unknown name. The loop has to bind by
// reference, or the pointer would refer to a local copy.
template <class T, size_t N>
const T* FindByName(const std::pair<std::string_view, T> (&table)[N], std::string_view name) {
    for (const auto& [known, value] : table)
        if (known == name) return &value;
    return nullptr;
}

using Values = std::array<float, 4>;

// Returns the values that don't change the set-up pose. Show has no such value.
Values NeutralValues(TrackChannel channel) {
    return channel == TrackChannel::Scale || channel == TrackChannel::Tint ? Values{1, 1, 1, 1} : Values{};
}

// Splits a text at white space without copying it. The words point into the original text, which
// must outlive them.
class Words {
public:
    explicit Words(std::string_view text) : text_(text) {}
    bool Next(std::string_view& word) {
        const size_t begin = text_.find_first_not_of(" \t\r\n");
        if (begin == std::string_view::npos) return false;
        // After the last word nothing is found, and min turns npos into the end of the text.
        const size_t end = std::min(text_.find_first_of(" \t\r\n", begin), text_.size());
        word = text_.substr(begin, end - begin);
        text_.remove_prefix(end);
        return true;
    }
    // The word is used up even if it isn't a number, so a caller can't try to read it as something
    // else.
    bool Next(float& number) {
        std::string_view word;
        return Next(word) && Text::ToFloat(word, number);
    }

private:
    std::string_view text_;
};

// Reads all files into the same data, from the base figure to the figure itself. The parts are registered at
// the end, when the colors of the figure are known.
class SkeletonReader {
public:
    enum class Content { PoseOnly, All };

    // Both references are kept, so the folder's string and the data must outlive the reader.
    SkeletonReader(const std::string& folder, SkeletonData::Data& data, Content content)
        : folder_(folder), data_(data), readsClips_(content == Content::All) {}

    // Reads a figure's file after that of the figure on which it is based.
    void Read(std::string_view key, int depth = 0) {
        // Names in "base" attributes pass through here too, before they become part of a path.
        if (!Files::IsSafeName(key)) {
            error = fmt::format("\"{}\" isn't a valid name for a figure", key);
            return;
        }
        XmlFile file(fmt::format("{}/{}.xml", folder_, key));
        const pugi::xml_node root = file.Root();
        const std::string base = root.attribute("base").value();
        if (std::string_view(root.name()) != "skeleton") file.ReportError(root, "no <skeleton> element");
        if (depth > MaxBaseFigures) file.ReportError(root, "the figure is based on itself");
        // The base has to be complete before ReadRoot runs, because this file's bones, slots and
        // parts are looked up among those that already exist.
        if (file.Error().empty() && !base.empty()) Read(base, depth + 1);
        if (!error.empty()) return;
        // This can't be set before the recursion: the inner call points file_ at its own local
        // XmlFile, which is gone when it returns. The outermost call sets path_ last, so it ends
        // as the path of the figure itself.
        file_ = &file;
        path_ = file.Path();
        if (file.Error().empty()) ReadRoot(root);
        error = file.Error();
    }

    // Returns the set-up pose as a picture that refers to the drawings.
    std::string ToSvg() const {
        std::string style, shapes;
        for (const auto& [name, color] : palette_.colors) style += fmt::format("--{}:{};", name, color);
        // Slots go from back to front, and in an SVG later elements cover earlier ones, so the
        // order can be kept.
        for (const Data::Slot& slot : data_.slots) {
            if (slot.part < 0) continue;
            const std::string& drawing = drawings_[size_t(slot.part)];
            const size_t slash = drawing.find('/');
            Matrix matrix = data_.parts[size_t(slot.part)].toBone;
            // Goes from the slot's bone up to the root and puts each parent's transform on the
            // left. This gives the same product as the bone matrices in SkeletonPose::Compute, but
            // in points.
            for (int bone = slot.bone; bone >= 0; bone = data_.bones[size_t(bone)].parent) {
                const Data::Bone& joint = data_.bones[size_t(bone)];
                matrix = Matrix::MakeTransform(joint.position, joint.degrees, joint.scale) * matrix;
            }
            // In figures y points up, in drawings down.
            shapes += fmt::format(
                R"x(<use href="parts/{}.svg#{}" transform="matrix({:.3f} {:.3f} {:.3f} {:.3f} {:.3f} {:.3f})"/>)x",
                drawing.substr(0, slash), drawing.substr(slash + 1), matrix.a, -matrix.b, -matrix.c, matrix.d,
                matrix.tx, -matrix.ty);
        }
        // For viewBox="fit" SvgShape fits the whole figure into the picture.
        return fmt::format(R"(<svg width="96" height="96" viewBox="fit"><g style="{}">{}</g></svg>)", style,
                           shapes);
    }

    bool Finish() {
        // With a scale of 2, a point is 0.02 units, and a bone at 50 moves to 1. The positions are
        // changed in place, so a second call would shrink them again.
        data_.unitsPerPoint = 0.01f * scale_;
        for (SkeletonData::Data::Bone& bone : data_.bones)
            bone.position = bone.position * data_.unitsPerPoint;
        for (size_t i = 0; i < data_.parts.size(); ++i) {
            // The resolution is in pixels per point: a detail of 40 and a scale of 1 give 0.4.
            // Registering has to wait until here, because a later file can still change the
            // palette, the scale and the drawings.
            data_.parts[i].sheetIndex =
                PartSheet::Register(drawings_[i], palette_, pixelsPerUnit_ * data_.unitsPerPoint);
            Matrix& toBone = data_.parts[i].toBone;
            // The factor stands on the left, so it also applies to the offset: at="10 0" becomes
            // 0.1 units at a scale of 1.
            toBone = Matrix{data_.unitsPerPoint, 0, 0, data_.unitsPerPoint, 0, 0} * toBone;
        }
        for (RawClip& clip : clips_)
            if (!FinishClip(clip)) return false;
        return true;
    }

    std::string error;

private:
    using Data = SkeletonData::Data;

    // A track as written in the file, with the name of its target. The keys of a Show track hold
    // indices into shownPartNames_ until FindShownParts replaces them.
    struct RawTrack {
        std::string target;
        TrackChannel channel;
        bool wraps;
        std::vector<Key> keys;
        // Kept for error messages, since FinishClip runs when the file is no longer open.
        int line;
    };
    // The path tells whether the clip comes from the figure's own file or from a base, which
    // decides how strict FinishClip is about missing names.
    struct RawClip {
        std::string name, path;
        float duration;
        bool staysAtEnd;
        std::vector<RawTrack> tracks;
        std::vector<std::pair<float, std::string>> events;
    };

    // Elements are handled in file order. A slot must therefore come after its bone, while clips
    // can stand anywhere, because their names are looked up in Finish.
    void ReadRoot(pugi::xml_node root) {
        file_->CheckAttributes(root, {"base", "parts", "scale", "detail"});
        float scale = 1;
        file_->Read(root, "scale", scale);
        file_->Read(root, "detail", pixelsPerUnit_);
        file_->Read(root, "parts", drawingFile_);
        if (scale <= 0 || pixelsPerUnit_ <= 0)
            file_->ReportError(root, "\"scale\" and \"detail\" must be above 0");
        // The scales of base and figure multiply: 0.5 in the base and 2 in the figure give 1.
        // "detail" and "parts" replace the base's values instead.
        scale_ *= scale;
        for (pugi::xml_node node : root.children()) {
            if (node.type() != pugi::node_element) continue;
            const std::string_view kind = node.name();
            // The figure's colors are added after those of its base, and the later color of a name
            // is the one that counts.
            if (kind == "colours") {
                for (pugi::xml_attribute color : node.attributes())
                    palette_.colors.emplace_back(color.name(), color.value());
            } else if (kind == "bone") {
                ReadBone(node, -1);
            } else if (kind == "slot") {
                ReadSlot(node);
            } else if (kind == "clip") {
                if (readsClips_) ReadClip(node);
            } else {
                file_->ReportError(node, fmt::format("unknown element <{}>", kind));
            }
        }
    }

    // If the bone was already read from the base figure, it gets the new values and keeps its parent.
    void ReadBone(pugi::xml_node node, int parent) {
        file_->CheckAttributes(node, {"name", "at", "turn", "scale"});
        const std::string name = node.attribute("name").value();
        if (name.empty()) return file_->ReportError(node, "a bone needs a name");
        int index = IndexOf(data_.bones, name);
        if (index < 0) {
            index = int(data_.bones.size());
            // Only the first bone of the data can be new without a parent, so there is one root. A
            // bone that the base already has may stand at the top level, which lets a figure
            // change it without repeating the bones above it.
            if (parent < 0 && index > 0)
                return file_->ReportError(node, fmt::format("\"{}\" has no parent", name));
            // A bone is added before its children are read. This keeps each parent's index smaller
            // than those of its children, on which SkeletonPose::Compute relies.
            data_.bones.push_back({name, parent, {}, 0, {1, 1}});
        }
        // This reference is only good until a child is read, because adding a bone can move the
        // vector's elements. The recursion below uses the index instead.
        Data::Bone& bone = data_.bones[size_t(index)];
        ReadTransform(node, bone.position, bone.degrees, bone.scale);
        for (pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            if (std::string_view(child.name()) != "bone")
                return file_->ReportError(child, "a bone can contain only bones");
            ReadBone(child, index);
        }
    }

    // For a slot of the base, only what the given attributes name is changed. "behind" has an
    // effect only on a new slot.
    void ReadSlot(pugi::xml_node node) {
        file_->CheckAttributes(node, {"name", "bone", "behind", "tint", "drawing", "at", "turn", "scale"});
        const std::string name = node.attribute("name").value();
        if (name.empty()) return file_->ReportError(node, "a slot needs a name");
        int index = IndexOf(data_.slots, name);
        const bool isNew = index < 0;
        if (isNew) {
            index = int(data_.slots.size());
            // The new slot takes the index of the slot it is behind, which moves up. With "body"
            // and "head", a slot "hair" behind "head" gets index 1 and "head" gets 2. Without the
            // attribute, the new slot is in front of all others.
            if (const pugi::xml_attribute behind = node.attribute("behind")) {
                index = IndexOf(data_.slots, behind.value());
                if (index < 0) return file_->ReportError(node, fmt::format("no slot \"{}\"", behind.value()));
            }
            InsertSlot(index, name);
        }
        Data::Slot& slot = data_.slots[size_t(index)];
        if (isNew || node.attribute("bone")) {
            // A slot without a "bone" attribute belongs to the bone of the same name.
            const char* bone = node.attribute("bone") ? node.attribute("bone").value() : name.c_str();
            slot.bone = IndexOf(data_.bones, bone);
            if (slot.bone < 0) file_->ReportError(node, fmt::format("no bone \"{}\"", bone));
        }
        file_->Read(node, "tint", slot.color);
        // A new slot always gets a part with its own name. In a slot of the base, a change of only
        // the tint or the bone must leave the shown part alone.
        const bool hasPart = isNew || node.attribute("drawing") || node.attribute("at") ||
                             node.attribute("turn") || node.attribute("scale");
        if (hasPart) slot.part = ReadPart(node, index, name);
        for (pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            if (std::string_view(child.name()) != "part")
                return file_->ReportError(child, "a slot can contain only parts");
            file_->CheckAttributes(child, {"name", "drawing", "at", "turn", "scale"});
            // The returned index isn't used: these parts are alternatives that appear when a Show
            // track selects them.
            ReadPart(child, index, child.attribute("name").value());
        }
    }

    void InsertSlot(int index, const std::string& name) {
        // Parts refer to slots by index, so those at or after the insertion point have to move up
        // by one, together with the slots. Raw clips aren't affected, because they contain names.
        for (Data::Part& part : data_.parts) part.slot += part.slot >= index;
        data_.slots.insert(data_.slots.begin() + index, {name, 0, {}, -1});
    }

    // Returns the part's index, or -1 for drawing="". Without the attribute, a part of the base figure keeps
    // its drawing, and a new part shows the drawing that has its name.
    int ReadPart(pugi::xml_node node, int slot, const std::string& name) {
        std::string drawing = node.attribute("drawing") ? node.attribute("drawing").value() : name;
        int part = data_.FindPart(slot, name);
        if (part >= 0 && !node.attribute("drawing")) drawing = drawings_[size_t(part)];
        // The slot then shows nothing in the set-up pose. A part of that name from the base stays
        // in the data, and a clip can still show it.
        if (drawing.empty()) return -1;
        // The full name is stored, so a part that keeps its drawing from the base also keeps the
        // base's file, even if this figure names another one in "parts".
        if (drawing.find('/') == std::string::npos) drawing = drawingFile_ + "/" + drawing;
        // Unlike a bone, a part doesn't keep its old transform: a figure that gives only "turn"
        // for a part of its base resets "at" and "scale".
        Vec2 at, scale{1, 1};
        float turn = 0;
        ReadTransform(node, at, turn, scale);
        if (part < 0) {
            part = int(data_.parts.size());
            // The two vectors must grow together, because drawings_ is read with the index of the
            // part.
            data_.parts.push_back({name, slot, -1, {}});
            drawings_.emplace_back();
        }
        drawings_[size_t(part)] = drawing;
        data_.parts[size_t(part)].toBone = Matrix::MakeTransform(at, turn, scale);
        return part;
    }

    // A scale can be one number for both directions.
    void ReadTransform(pugi::xml_node node, Vec2& position, float& degrees, Vec2& scale) {
        // The values passed in serve as defaults, so a bone of the base keeps whatever the node
        // doesn't mention.
        FloatRange scales{scale.x, scale.y};
        file_->Read(node, "at", position);
        file_->Read(node, "turn", degrees);
        file_->Read(node, "scale", scales);
        scale = {scales.from, scales.to};
    }

    // Collects the clip with names and times only. Apart from the syntax, nothing is checked
    // against the bones and slots until FinishClip.
    void ReadClip(pugi::xml_node node) {
        file_->CheckAttributes(node, {"name", "length", "stays"});
        RawClip clip{node.attribute("name").value(), file_->Path(), 0, false, {}, {}};
        file_->Read(node, "length", clip.duration);
        file_->Read(node, "stays", clip.staysAtEnd);
        if (clip.name.empty() || clip.duration < 0.01f)
            return file_->ReportError(node, "a clip needs a name and a length");
        for (pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            const std::string_view kind = child.name();
            // An event without a time happens at the end of the clip, while a pose or wave starts
            // at 0.
            float at = kind == "event" ? clip.duration : 0;
            file_->Read(child, "at", at);
            if (at < 0 || at > clip.duration)
                return file_->ReportError(child, "\"at\" lies outside of the clip");
            if (kind == "event") {
                file_->CheckAttributes(child, {"at", "name"});
                clip.events.emplace_back(at, child.attribute("name").value());
            } else if (kind == "pose" || kind == "wave") {
                ReadMotion(child, at, clip);
            } else {
                file_->ReportError(child, fmt::format("unknown element <{}>", kind));
            }
        }
        // A clip with the same name replaces that of the base as a whole, and no tracks are
        // merged. It keeps the old one's place in the list.
        const auto same = [&](const RawClip& other) { return other.name == clip.name; };
        if (const auto found = std::find_if(clips_.begin(), clips_.end(), same); found != clips_.end()) {
            *found = std::move(clip);
        } else {
            clips_.push_back(std::move(clip));
        }
    }

    // Most attributes are names of bones or slots: body="turn 10 move 0 4".
    void ReadMotion(pugi::xml_node node, float at, RawClip& clip) {
        const bool isWave = std::string_view(node.name()) == "wave";
        KeyEase ease = KeyEase::Smooth;
        if (const pugi::xml_attribute attribute = node.attribute("ease")) {
            const KeyEase* known = FindByName(Eases, attribute.value());
            if (!known)
                return file_->ReportError(node, fmt::format("unknown ease \"{}\"", attribute.value()));
            ease = *known;
        }
        float interval = clip.duration;
        file_->Read(node, "every", interval);
        if (interval <= 0) return file_->ReportError(node, "\"every\" must be above 0");
        // Rounded to a whole number of waves, at least one, so that the motion has no jump when
        // the clip repeats. A length of 1 with every="0.3" gives 3 waves of a third each.
        const int waves = isWave ? std::max(1, int(std::lround(clip.duration / interval))) : 0;
        for (pugi::xml_attribute motion : node.attributes()) {
            const std::string_view name = motion.name();
            if (name == "at" || name == "ease" || (isWave && name == "every")) continue;
            Words words(motion.value());
            // One attribute can set several channels, and each goes to a track of its own.
            for (std::string_view word; words.Next(word);) {
                const TrackChannel* channel = FindByName(Channels, word);
                // Starts from neutral values, so that the numbers a channel doesn't use have no
                // effect.
                Values values = NeutralValues(channel ? *channel : TrackChannel::Turn);
                if (!channel || !ReadValues(words, *channel, values)) {
                    return file_->ReportError(
                        node, fmt::format("{}=\"{}\" isn't understood", name, motion.value()));
                }
                RawTrack& track = FindOrAddTrack(clip, name, *channel, isWave, file_->LineOf(node));
                if (!isWave) {
                    track.keys.push_back({at, ease, values});
                    continue;
                }
                const Values neutral = NeutralValues(*channel);
                Values opposite;
                // Mirrors the values around the neutral ones: a turn of 10 becomes -10, and a
                // scale of 1.1 becomes 0.9.
                for (size_t i = 0; i < values.size(); ++i) opposite[i] = 2 * neutral[i] - values[i];
                const float halfInterval = clip.duration / float(waves) / 2;
                // Each wave has two keys, half an interval apart. Times past the end continue at
                // the start: with a length of 1, one wave and at="0.75", the keys are at 0.75 and
                // 0.25. FinishClip sorts them later.
                for (int i = 0; i < 2 * waves; ++i) {
                    track.keys.push_back({std::fmod(at + float(i) * halfInterval, clip.duration),
                                          KeyEase::Smooth, i % 2 ? opposite : values});
                }
            }
        }
    }

    // Returns false if a value is missing or malformed. ReadMotion then reports the whole
    // attribute.
    bool ReadValues(Words& words, TrackChannel channel, Values& values) {
        std::string_view word;
        Color color;
        switch (channel) {
            case TrackChannel::Turn: return words.Next(values[0]);
            case TrackChannel::Move:
            case TrackChannel::Scale: return words.Next(values[0]) && words.Next(values[1]);
            case TrackChannel::Tint:
                if (!words.Next(word) || !Color::Parse(word, color)) return false;
                values = {color.r, color.g, color.b, color.a};
                return true;
            case TrackChannel::Show:
                if (!words.Next(word)) return false;
                // A key holds only floats, so the name is put in a list and the key gets its
                // index.
                shownPartNames_.emplace_back(word);
                // FindShownParts replaces this index of the name with the part's index.
                values[0] = float(shownPartNames_.size() - 1);
                return true;
        }
        return false;
    }

    // Each wave has its own track, which is added to the poses.
    static RawTrack& FindOrAddTrack(RawClip& clip, std::string_view target, TrackChannel channel, bool isWave,
                                    int line) {
        // Poses of the same target and channel become keys of one track, so that the value moves
        // from pose to pose. The returned reference is valid until the clip gets another track.
        if (!isWave) {
            for (RawTrack& track : clip.tracks)
                if (!track.wraps && track.target == target && track.channel == channel) return track;
        }
        return clip.tracks.emplace_back(RawTrack{std::string(target), channel, isWave, {}, line});
    }

    // Adds the clip to the data, with indices in place of names. Ignores missing bones and slots in clips of
    // the base figure, and missing slots in a figure that has none, because it is only a base for others.
    bool FinishClip(RawClip& raw) {
        Clip& clip = data_.clips.emplace_back();
        clip.name = raw.name;
        clip.duration = raw.duration;
        // Has to happen before the loop, which would search for a slot called "all".
        ExpandTintOfAll(raw);
        for (RawTrack& track : raw.tracks) {
            // A bone and a slot can have the same name. The channel decides which is meant, so
            // body="turn 10 tint #ff8080" changes both.
            const bool isSlotTrack =
                track.channel == TrackChannel::Tint || track.channel == TrackChannel::Show;
            const int target =
                isSlotTrack ? IndexOf(data_.slots, track.target) : IndexOf(data_.bones, track.target);
            if (target < 0 && (raw.path != path_ || (isSlotTrack && data_.slots.empty()))) continue;
            if (target < 0) {
                error = fmt::format("{}, line {}: no {} \"{}\"", raw.path, track.line,
                                    isSlotTrack ? "slot" : "bone", track.target);
                return false;
            }
            if (track.channel == TrackChannel::Show && !FindShownParts(raw, track, target)) return false;
            if (track.keys.empty()) continue;
            // ValueAt needs the keys in order of time. The sort is stable, so of two poses at the
            // same time the one further down in the file wins.
            std::stable_sort(track.keys.begin(), track.keys.end(),
                             [](const Key& a, const Key& b) { return a.time < b.time; });
            // A wave needs no extra keys, because ValueAt blends from its last key to its first.
            if (!track.wraps) CloseTrack(raw, track, target);
            if (track.channel == TrackChannel::Move) {
                for (Key& key : track.keys)
                    for (float& value : key.value) value *= data_.unitsPerPoint;
            }
            // The start of the range is the size of the shared list before this track's keys are
            // added, so the track must be stored before the insertion below.
            clip.tracks.push_back({track.channel, track.wraps, uint16_t(target), uint32_t(data_.keys.size()),
                                   uint32_t(track.keys.size())});
            data_.keys.insert(data_.keys.end(), track.keys.begin(), track.keys.end());
        }
        for (const auto& [time, name] : raw.events) {
            // All clips share one list of events, so a name has the same index in each of them,
            // and a lookup by FindEvent holds for the whole figure.
            auto found = std::find(data_.events.begin(), data_.events.end(), name);
            if (found == data_.events.end()) found = data_.events.insert(found, name);
            clip.events.push_back({time, int(found - data_.events.begin())});
        }
        std::stable_sort(clip.events.begin(), clip.events.end(),
                         [](const Clip::Event& a, const Clip::Event& b) { return a.time < b.time; });
        return true;
    }

    // Replaces all="tint #ff8080" with a track for each slot.
    void ExpandTintOfAll(RawClip& clip) {
        std::vector<RawTrack> tracks;
        for (RawTrack& track : clip.tracks) {
            if (track.target != "all" || track.channel != TrackChannel::Tint) {
                tracks.push_back(std::move(track));
                continue;
            }
            // Each slot gets a full copy of the keys. A slot that also has a tint of its own keeps
            // it in a separate track, and SkeletonPose multiplies both.
            for (const Data::Slot& slot : data_.slots) tracks.emplace_back(track).target = slot.name;
        }
        clip.tracks = std::move(tracks);
    }

    // Replaces the indices of names with those of parts, where "none" becomes -1. It must run once
    // per track, because afterwards the keys no longer refer to names.
    bool FindShownParts(const RawClip& raw, RawTrack& track, int slot) {
        for (Key& key : track.keys) {
            const std::string& name = shownPartNames_[size_t(key.value[0])];
            const int part = name == "none" ? -1 : data_.FindPart(slot, name);
            if (part < 0 && name != "none") {
                // A clip of a base can name a part that this figure doesn't have. The track is
                // then emptied, and FinishClip skips it.
                if (raw.path != path_) {
                    track.keys.clear();
                    return true;
                }
                error = fmt::format("{}, line {}: slot \"{}\" has no part \"{}\"", raw.path, track.line,
                                    track.target, name);
                return false;
            }
            key.value[0] = float(part);
            // Indices can't be blended: halfway between parts 2 and 6, the slot would show part 4.
            // So the old part stays until the time of the key.
            key.ease = KeyEase::Hold;
        }
        return true;
    }

    // A track without a key at 0 starts in the set-up pose. Unless the clip stays at its end, the track
    // returns to its first key.
    void CloseTrack(const RawClip& raw, RawTrack& track, int target) {
        // Needs at least one key, in order of time. In a clip of length 1, a single pose "turn 10"
        // at 0.5 gives the keys 0, 10 and 0 at the times 0, 0.5 and 1. If the clip stays at its
        // end, the last key is left out, and the turn remains 10.
        const KeyEase ease = track.channel == TrackChannel::Show ? KeyEase::Hold : KeyEase::Smooth;
        if (track.keys.front().time > 0) {
            Values start = NeutralValues(track.channel);
            // The key needs the index of a part here, not of a name, so FindShownParts must have
            // run before.
            if (track.channel == TrackChannel::Show) start[0] = float(data_.slots[size_t(target)].part);
            track.keys.insert(track.keys.begin(), {0, ease, start});
        }
        if (!raw.staysAtEnd && track.keys.back().time < raw.duration)
            track.keys.push_back({raw.duration, ease, track.keys.front().value});
    }

    const std::string& folder_;
    Data& data_;
    const bool readsClips_;
    // Points to a local variable of Read, and is therefore only used while ReadRoot runs.
    XmlFile* file_ = nullptr;  // The file that is being read.
    std::string path_;         // Its path, and at the end that of the figure itself.
    std::string drawingFile_;  // Contains the drawings that are named without a file.
    Palette palette_;
    float scale_ = 1, pixelsPerUnit_ = 40;
    // Holds full names such as "slime/body", with the same indices as Data::parts.
    std::vector<std::string> drawings_;  // One for each part.
    std::vector<std::string> shownPartNames_;
    std::vector<RawClip> clips_;
};

}  // namespace

// After a failure `out` can be partly filled, so the caller has to discard it, as
// SkeletonData::Load does.
bool ReadSkeleton(const std::string& folder, std::string_view key, SkeletonData::Data& out,
                  std::string& error) {
    SkeletonReader reader(folder, out, SkeletonReader::Content::All);
    reader.Read(key);
    if (reader.error.empty() && reader.Finish()) return true;
    error = reader.error;
    return false;
}

// Leaves out Finish, so no part is registered with PartSheet and the positions stay in points, as
// ToSvg needs them. `svg` is also set after an error, with what was read until then, so the result
// has to be checked first.
bool MakeFigureSvg(const std::string& folder, std::string_view key, std::string& svg, std::string& error) {
    SkeletonData::Data figure;
    SkeletonReader reader(folder, figure, SkeletonReader::Content::PoseOnly);
    reader.Read(key);
    svg = reader.ToSvg();
    error = reader.error;
    return error.empty();
}
