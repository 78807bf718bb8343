#include "engine/skeleton/skeleton_reader.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <pugixml.hpp>

#include "engine/art/figure_svg.h"
#include "engine/base/files.h"
#include "engine/base/line_counter.h"
#include "engine/base/text.h"
#include "engine/skeleton/part_sheet.h"

namespace {

constexpr std::pair<std::string_view, KeyEase> Eases[] = {
    {"linear", KeyEase::Linear}, {"smooth", KeyEase::Smooth}, {"in", KeyEase::In},    {"out", KeyEase::Out},
    {"back", KeyEase::Back},     {"bounce", KeyEase::Bounce}, {"hold", KeyEase::Hold}};

constexpr std::pair<std::string_view, TrackChannel> Channels[] = {{"turn", TrackChannel::Turn},
                                                                  {"move", TrackChannel::Move},
                                                                  {"scale", TrackChannel::Scale},
                                                                  {"tint", TrackChannel::Tint},
                                                                  {"show", TrackChannel::Show}};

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

class Words {
public:
    explicit Words(std::string_view text) : text_(text) {}
    bool Next(std::string_view& word) {
        const size_t begin = text_.find_first_not_of(" \t\r\n");
        if (begin == std::string_view::npos) return false;
        const size_t end = std::min(text_.find_first_of(" \t\r\n", begin), text_.size());
        word = text_.substr(begin, end - begin);
        text_.remove_prefix(end);
        return true;
    }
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
    SkeletonReader(const std::string& folder, SkeletonData::Data& data) : folder_(folder), data_(data) {
        data_.skins.push_back({"default", {}});
    }

    bool Read(std::string_view key, int depth) {
        const std::string path = fmt::format("{}/{}.xml", folder_, key);
        std::string text;
        if (!Files::IsSafeName(key) || !Files::Read(path, text)) {
            error = path + ": can't be read";
            return false;
        }
        pugi::xml_document document;
        const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
        const pugi::xml_node root = document.child("skeleton");
        path_ = path;
        text_ = text;
        lines_ = LineCounter(text_);
        if (!result) return ReportError(result.offset, result.description());
        if (!root) return ReportError(ptrdiff_t(0), "no <skeleton> element");
        if (const std::string base = root.attribute("base").value(); !base.empty()) {
            if (depth >= MaxBaseFigures) return ReportError(root, "the figure is based on itself");
            if (!Read(base, depth + 1)) return false;
            path_ = path;
            text_ = text;
            lines_ = LineCounter(text_);
        }
        return ReadRoot(root);
    }

    bool Finish() {
        data_.unitsPerPoint = 0.01f * scale_;
        for (SkeletonData::Data::Bone& bone : data_.bones)
            bone.position = bone.position * data_.unitsPerPoint;
        for (size_t i = 0; i < data_.parts.size(); ++i) {
            data_.parts[i].sheetIndex =
                PartSheet::Register(drawings_[i], palette_, pixelsPerUnit_ * data_.unitsPerPoint);
            Matrix& toBone = data_.parts[i].toBone;
            toBone = Matrix{data_.unitsPerPoint, 0, 0, data_.unitsPerPoint, 0, 0} * toBone;
        }
        for (SkeletonData::Data::Skin& skin : data_.skins) skin.parts.resize(data_.slots.size(), -1);
        for (RawClip& clip : clips_)
            if (!FinishClip(clip)) return false;
        return true;
    }

    std::string error;

private:
    using Data = SkeletonData::Data;

    struct RawTrack {
        std::string target;
        TrackChannel channel;
        bool wraps;
        std::vector<Key> keys;
        int line;
    };
    struct RawClip {
        std::string name, path;
        float duration;
        bool staysAtEnd;
        std::vector<RawTrack> tracks;
        std::vector<std::pair<float, std::string>> events;
    };

    bool ReadRoot(pugi::xml_node root) {
        if (!CheckAttributes(root, {"base", "parts", "scale", "detail"})) return false;
        float scale = 1;
        if (!ReadNumbers(root, "scale", &scale, 1) || !ReadNumbers(root, "detail", &pixelsPerUnit_, 1))
            return false;
        if (scale <= 0 || pixelsPerUnit_ <= 0)
            return ReportError(root, "\"scale\" and \"detail\" must be above 0");
        scale_ *= scale;
        if (root.attribute("parts")) drawingFile_ = root.attribute("parts").value();
        for (pugi::xml_node node : root.children()) {
            if (node.type() != pugi::node_element) continue;
            const std::string_view kind = node.name();
            bool read = false;
            if (kind == "colours") {
                for (pugi::xml_attribute color : node.attributes())
                    palette_.colors.emplace_back(color.name(), color.value());
                read = true;
            } else if (kind == "bone") {
                read = ReadBone(node, -1);
            } else if (kind == "slot") {
                read = ReadSlot(node);
            } else if (kind == "skin") {
                read = ReadSkin(node);
            } else if (kind == "clip") {
                read = ReadClip(node);
            } else {
                ReportError(node, fmt::format("unknown element <{}>", kind));
            }
            if (!read) return false;
        }
        return true;
    }

    // If the bone was already read from the base figure, it gets the new values and keeps its parent.
    bool ReadBone(pugi::xml_node node, int parent) {
        if (!CheckAttributes(node, {"name", "at", "turn", "scale"})) return false;
        const std::string name = node.attribute("name").value();
        if (name.empty()) return ReportError(node, "a bone needs a name");
        int index = IndexOf(data_.bones, name);
        if (index < 0) {
            index = int(data_.bones.size());
            if (parent < 0 && index > 0) return ReportError(node, fmt::format("\"{}\" has no parent", name));
            data_.bones.push_back({name, parent, {}, 0, {1, 1}});
        }
        Data::Bone bone = data_.bones[size_t(index)];
        if (!ReadNumbers(node, "at", &bone.position.x, 2) || !ReadNumbers(node, "turn", &bone.degrees, 1) ||
            !ReadNumbers(node, "scale", &bone.scale.x, 2)) {
            return false;
        }
        data_.bones[size_t(index)] = bone;
        for (pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            if (std::string_view(child.name()) != "bone")
                return ReportError(child, "a bone can contain only bones");
            if (!ReadBone(child, index)) return false;
        }
        return true;
    }

    bool ReadSlot(pugi::xml_node node) {
        if (!CheckAttributes(node, {"name", "bone", "behind", "tint", "drawing", "at", "turn", "scale"}))
            return false;
        const std::string name = node.attribute("name").value();
        if (name.empty()) return ReportError(node, "a slot needs a name");
        int index = IndexOf(data_.slots, name);
        const bool isNew = index < 0;
        if (isNew) {
            index = int(data_.slots.size());
            if (const pugi::xml_attribute behind = node.attribute("behind")) {
                index = IndexOf(data_.slots, behind.value());
                if (index < 0) return ReportError(node, fmt::format("no slot \"{}\"", behind.value()));
            }
            InsertSlot(index, name);
        }
        Data::Slot& slot = data_.slots[size_t(index)];
        if (isNew || node.attribute("bone")) {
            const char* bone = node.attribute("bone") ? node.attribute("bone").value() : name.c_str();
            slot.bone = IndexOf(data_.bones, bone);
            if (slot.bone < 0) return ReportError(node, fmt::format("no bone \"{}\"", bone));
        }
        if (const pugi::xml_attribute tint = node.attribute("tint");
            tint && !Color::Parse(tint.value(), slot.color))
            return ReportError(node, fmt::format("\"{}\" isn't a color", tint.value()));
        const bool hasPart = isNew || node.attribute("drawing") || node.attribute("at") ||
                             node.attribute("turn") || node.attribute("scale");
        if (hasPart && !ReadPart(node, index, name, data_.slots[size_t(index)].part)) return false;
        for (pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            if (std::string_view(child.name()) != "part")
                return ReportError(child, "a slot can contain only parts");
            if (!CheckAttributes(child, {"name", "drawing", "at", "turn", "scale"})) return false;
            int part = -1;
            if (!ReadPart(child, index, child.attribute("name").value(), part)) return false;
        }
        return true;
    }

    void InsertSlot(int index, const std::string& name) {
        for (Data::Part& part : data_.parts) part.slot += part.slot >= index;
        for (Data::Skin& skin : data_.skins) {
            skin.parts.resize(data_.slots.size(), -1);
            skin.parts.insert(skin.parts.begin() + index, -1);
        }
        data_.slots.insert(data_.slots.begin() + index, {name, 0, {}, -1});
    }

    // With drawing="" `part` becomes -1. Without the attribute, a part of the base figure keeps its drawing,
    // and a new part shows the drawing that has its name.
    bool ReadPart(pugi::xml_node node, int slot, const std::string& name, int& part) {
        std::string drawing = node.attribute("drawing") ? node.attribute("drawing").value() : name;
        part = data_.FindPart(slot, name);
        if (part >= 0 && !node.attribute("drawing")) drawing = drawings_[size_t(part)];
        if (drawing.empty()) {
            part = -1;
            return true;
        }
        if (drawing.find('/') == std::string::npos) drawing = drawingFile_ + "/" + drawing;
        Vec2 at, scale{1, 1};
        float turn = 0;
        if (!ReadNumbers(node, "at", &at.x, 2) || !ReadNumbers(node, "turn", &turn, 1) ||
            !ReadNumbers(node, "scale", &scale.x, 2)) {
            return false;
        }
        if (part < 0) {
            part = int(data_.parts.size());
            data_.parts.push_back({name, slot, -1, {}});
            drawings_.emplace_back();
        }
        drawings_[size_t(part)] = drawing;
        data_.parts[size_t(part)].toBone = Matrix::MakeTransform(at, turn, scale);
        return true;
    }

    bool ReadSkin(pugi::xml_node node) {
        if (!CheckAttributes(node, {"name"})) return false;
        const std::string name = node.attribute("name").value();
        int index = IndexOf(data_.skins, name);
        if (index < 0) {
            index = int(data_.skins.size());
            data_.skins.push_back({name, {}});
        }
        data_.skins[size_t(index)].parts.resize(data_.slots.size(), -1);
        // A part of a skin has the skin's name.
        for (pugi::xml_node child : node.children("part")) {
            if (!CheckAttributes(child, {"slot", "drawing", "at", "turn", "scale"})) return false;
            const int slot = IndexOf(data_.slots, child.attribute("slot").value());
            if (slot < 0)
                return ReportError(child, fmt::format("no slot \"{}\"", child.attribute("slot").value()));
            int part = -1;
            if (!ReadPart(child, slot, name, part)) return false;
            data_.skins[size_t(index)].parts[size_t(slot)] = part;
        }
        return true;
    }

    bool ReadClip(pugi::xml_node node) {
        if (!CheckAttributes(node, {"name", "length", "stays"})) return false;
        RawClip clip{node.attribute("name").value(), path_, 0, node.attribute("stays").as_bool(), {}, {}};
        if (!ReadNumbers(node, "length", &clip.duration, 1)) return false;
        if (clip.name.empty() || clip.duration < 0.01f)
            return ReportError(node, "a clip needs a name and a length");
        for (pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            const std::string_view kind = child.name();
            float at = 0;
            if (!ReadNumbers(child, "at", &at, 1)) return false;
            if (at < 0 || at > clip.duration) return ReportError(child, "\"at\" lies outside of the clip");
            if (kind == "event") {
                if (!CheckAttributes(child, {"at", "name"})) return false;
                clip.events.emplace_back(child.attribute("at") ? at : clip.duration,
                                         child.attribute("name").value());
            } else if (kind == "pose" || kind == "wave") {
                if (!ReadMotion(child, at, clip)) return false;
            } else {
                return ReportError(child, fmt::format("unknown element <{}>", kind));
            }
        }
        const auto same = [&](const RawClip& other) { return other.name == clip.name; };
        if (const auto found = std::find_if(clips_.begin(), clips_.end(), same); found != clips_.end()) {
            *found = std::move(clip);
        } else {
            clips_.push_back(std::move(clip));
        }
        return true;
    }

    // Most attributes are names of bones or slots: body="turn 10 move 0 4".
    bool ReadMotion(pugi::xml_node node, float at, RawClip& clip) {
        const bool isWave = std::string_view(node.name()) == "wave";
        KeyEase ease = KeyEase::Smooth;
        if (const pugi::xml_attribute attribute = node.attribute("ease")) {
            const KeyEase* known = FindByName(Eases, attribute.value());
            if (!known) return ReportError(node, fmt::format("unknown ease \"{}\"", attribute.value()));
            ease = *known;
        }
        float interval = clip.duration;
        if (!ReadNumbers(node, "every", &interval, 1)) return false;
        if (interval <= 0) return ReportError(node, "\"every\" must be above 0");
        const int waves = isWave ? std::max(1, int(std::lround(clip.duration / interval))) : 0;
        for (pugi::xml_attribute motion : node.attributes()) {
            const std::string_view name = motion.name();
            if (name == "at" || name == "ease" || (isWave && name == "every")) continue;
            Words words(motion.value());
            for (std::string_view word; words.Next(word);) {
                const TrackChannel* channel = FindByName(Channels, word);
                Values values = NeutralValues(channel ? *channel : TrackChannel::Turn);
                if (!channel || !ReadValues(words, *channel, values)) {
                    return ReportError(node, fmt::format("{}=\"{}\" isn't understood", name, motion.value()));
                }
                RawTrack& track =
                    FindOrAddTrack(clip, name, *channel, isWave, lines_.LineAt(node.offset_debug()));
                if (!isWave) {
                    track.keys.push_back({at, ease, values});
                    continue;
                }
                const Values neutral = NeutralValues(*channel);
                Values opposite;
                for (size_t i = 0; i < values.size(); ++i) opposite[i] = 2 * neutral[i] - values[i];
                const float halfInterval = clip.duration / float(waves) / 2;
                for (int i = 0; i < 2 * waves; ++i) {
                    track.keys.push_back({std::fmod(at + float(i) * halfInterval, clip.duration),
                                          KeyEase::Smooth, i % 2 ? opposite : values});
                }
            }
        }
        return true;
    }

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
        ExpandTintOfAll(raw);
        for (RawTrack& track : raw.tracks) {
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
            std::stable_sort(track.keys.begin(), track.keys.end(),
                             [](const Key& a, const Key& b) { return a.time < b.time; });
            if (!track.wraps) CloseTrack(raw, track, target);
            if (track.channel == TrackChannel::Move) {
                for (Key& key : track.keys)
                    for (float& value : key.value) value *= data_.unitsPerPoint;
            }
            clip.tracks.push_back({track.channel, track.wraps, uint16_t(target), uint32_t(data_.keys.size()),
                                   uint32_t(track.keys.size())});
            data_.keys.insert(data_.keys.end(), track.keys.begin(), track.keys.end());
        }
        for (const auto& [time, name] : raw.events) {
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
            for (const Data::Slot& slot : data_.slots) tracks.emplace_back(track).target = slot.name;
        }
        clip.tracks = std::move(tracks);
    }

    bool FindShownParts(const RawClip& raw, RawTrack& track, int slot) {
        for (Key& key : track.keys) {
            const std::string& name = shownPartNames_[size_t(key.value[0])];
            const int part = name == "none" ? -1 : data_.FindPart(slot, name);
            if (part < 0 && name != "none") {
                if (raw.path != path_) {
                    track.keys.clear();
                    return true;
                }
                error = fmt::format("{}, line {}: slot \"{}\" has no part \"{}\"", raw.path, track.line,
                                    track.target, name);
                return false;
            }
            key.value[0] = float(part);
            key.ease = KeyEase::Hold;
        }
        return true;
    }

    // A track without a key at 0 starts in the set-up pose. Unless the clip stays at its end, the track
    // returns to its first key.
    void CloseTrack(const RawClip& raw, RawTrack& track, int target) {
        const KeyEase ease = track.channel == TrackChannel::Show ? KeyEase::Hold : KeyEase::Smooth;
        if (track.keys.front().time > 0) {
            Values start = NeutralValues(track.channel);
            if (track.channel == TrackChannel::Show) start[0] = float(data_.slots[size_t(target)].part);
            track.keys.insert(track.keys.begin(), {0, ease, start});
        }
        if (!raw.staysAtEnd && track.keys.back().time < raw.duration)
            track.keys.push_back({raw.duration, ease, track.keys.front().value});
    }

    // A missing attribute leaves the numbers unchanged. A scale can be one number for both directions.
    bool ReadNumbers(pugi::xml_node node, const char* name, float* out, int count) {
        const pugi::xml_attribute attribute = node.attribute(name);
        if (!attribute) return true;
        Words words(attribute.value());
        std::string_view word;
        int read = 0;
        while (words.Next(word)) {
            const bool good = read < count && Text::ToFloat(word, out[read]);
            read = good ? read + 1 : count + 1;
        }
        if (read == 1 && count == 2 && std::strcmp(name, "scale") == 0) out[read++] = out[0];
        if (read == count) return true;
        return ReportError(node, fmt::format("{}=\"{}\" should be {} number{}", name, attribute.value(),
                                             count, count > 1 ? "s" : ""));
    }

    bool CheckAttributes(pugi::xml_node node, std::initializer_list<std::string_view> known) {
        for (pugi::xml_attribute attribute : node.attributes()) {
            if (std::find(known.begin(), known.end(), attribute.name()) == known.end())
                return ReportError(node, fmt::format("unknown attribute \"{}\"", attribute.name()));
        }
        return true;
    }

    bool ReportError(pugi::xml_node node, std::string_view cause) {
        return ReportError(node.offset_debug(), cause);
    }
    bool ReportError(ptrdiff_t offset, std::string_view cause) {
        error = fmt::format("{}, line {}: {}", path_, Text::LineAt(text_, offset), cause);
        return false;
    }

    const std::string& folder_;
    Data& data_;
    std::string path_, text_;  // The file that is being read.
    std::string drawingFile_;  // Contains the drawings that are named without a file.
    LineCounter lines_{text_};
    Palette palette_;
    float scale_ = 1, pixelsPerUnit_ = 40;
    std::vector<std::string> drawings_;  // One for each part.
    std::vector<std::string> shownPartNames_;
    std::vector<RawClip> clips_;
};

}  // namespace

bool ReadSkeleton(const std::string& folder, std::string_view key, SkeletonData::Data& out,
                  std::string& error) {
    SkeletonReader reader(folder, out);
    if (reader.Read(key, 0) && reader.Finish()) return true;
    error = reader.error;
    return false;
}
