/*
 * Turns XML descriptions into finished 16-bit stereo samples. Effects place their tones directly
 * in one SoundBuffer. A tune first reads its instruments, then renders each section into a buffer
 * of its own through the MusicPart objects, and at last adds the sections to one loop in the order
 * of play. Samples stay floats until the peak is known, so that the final scaling can fit them
 * into 16 bits. Errors are collected in the XmlFile, and a caller gets no samples if there is one.
 */
#include "engine/audio/synth.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>

#include "engine/audio/tone.h"

namespace {

using Instruments = std::map<std::string, std::vector<Tone>, std::less<>>;

// Limits both a single section and the whole tune, and with them the memory for their samples.
constexpr float MaxTuneSeconds = 180;

Instruments ReadInstruments(const std::string& path, std::string& error) {
    Instruments instruments;
    XmlFile file(path);
    // Each <tone> is added to the list under the name of its parent, so one instrument can sound
    // several tones at once.
    for (pugi::xml_node node : file.Root().children())
        for (pugi::xml_node tone : node.children("tone"))
            instruments[node.attribute("name").value()].emplace_back().Read(file, tone);
    error = file.Error();
    return instruments;
}

// The notes of one instrument in a section, such as <bass>C2 . E2 -</bass>, one word per step. "C5" or
// "C4+E4+G4" starts notes, "." holds them, "-" is silence, and "|" is ignored. Other words are names of
// instruments without pitch, such as drums.
class MusicPart {
public:
    // Keeps references to the file and the instruments, which must outlive the part.
    MusicPart(XmlFile& file, pugi::xml_node node, const Instruments& instruments)
        : file_(file), node_(node), instruments_(instruments), volume_(node.attribute("volume").as_float(1)) {
        std::istringstream text(node.text().get());
        for (std::string word; text >> word;)
            if (word != "|") words_.push_back(word);
    }

    size_t StepCount() const { return words_.size(); }

    // Repeats the notes until all `steps` are filled.
    void Render(SoundBuffer& out, size_t steps, float stepSeconds) const {
        // Notes and silence are found by the step modulo the word count, so a part of 8 words
        // plays twice in a section of 16 steps.
        for (size_t i = 0; i < steps && !words_.empty(); ++i) {
            const std::string& word = words_[i % words_.size()];
            if (word == "." || word == "-") continue;
            // Counts the "." steps that follow. In "C2 . E2 -", C2 gets two steps and E2 one. A
            // hold can go on into the next repetition, but not beyond the section.
            size_t end = i + 1;
            while (end < steps && words_[end % words_.size()] == ".") ++end;
            std::istringstream chord(word);
            for (std::string note; std::getline(chord, note, '+');)
                RenderNote(out, note, float(i) * stepSeconds, float(end - i) * stepSeconds);
        }
    }

private:
    void RenderNote(SoundBuffer& out, const std::string& note, float start, float duration) const {
        constexpr float heldFraction = 0.92f;  // Releases a note shortly before the next one.
        const float pitch = NotePitch(note);
        // A word that is no note has pitch 0 and names the instrument itself. Otherwise the
        // element's name does.
        const std::string instrument = pitch > 0 ? node_.name() : note;
        const auto found = instruments_.find(instrument);
        if (found == instruments_.end())
            return file_.ReportError(node_, "\"" + instrument + "\" is neither a note nor an instrument");
        for (const Tone& tone : found->second) {
            // Drums always have their own duration.
            if (pitch > 0) {
                // A note of two steps at tempo 120 takes 0.5 seconds and is held for 0.46.
                out.AddTone(tone, start, duration * heldFraction, pitch, volume_);
            } else {
                // The pitch factor is 1 because a drum's own pitch is already in Hertz.
                out.AddTone(tone, start, tone.duration, 1, volume_);
            }
        }
    }

    XmlFile& file_;
    pugi::xml_node node_;
    const Instruments& instruments_;
    float volume_;
    std::vector<std::string> words_;
};

// Returns the value to which the loudest sample of a sound is scaled.
float PeakLevel(pugi::xml_node root, float defaultVolume) {
    // A volume of 0.7 gives 22400. Even 1 stays a little below the 16-bit limit of 32767.
    return 32000 * std::clamp(root.attribute("volume").as_float(defaultVolume), 0.f, 1.f);
}

}  // namespace

std::vector<int16_t> Synth::RenderEffect(const std::string& path, std::string& error) {
    XmlFile file(path);
    SoundBuffer buffer;
    const pugi::xml_node root = file.Root();
    for (pugi::xml_node node : root.children("tone")) {
        Tone tone;
        tone.Read(file, node);
        if (!file.Error().empty()) break;
        if (tone.notes.empty()) buffer.AddTone(tone, 0, tone.duration, 1, 1);
        // With an interval of 0.08, the third note starts after 0.16 seconds.
        for (size_t i = 0; i < tone.notes.size(); ++i)
            buffer.AddTone(tone, float(i) * tone.noteInterval, tone.duration, NotePitch(tone.notes[i]), 1);
    }
    if (buffer.samples.empty()) file.ReportError(root, "there is no <tone>");
    error = file.Error();
    if (!error.empty()) return {};
    constexpr float echoStrength = 0.3f;
    // Comes before the peak is measured, because echoes can make the sound louder.
    buffer.AddEcho(root.attribute("echo").as_float(), echoStrength);
    // Has the size of the buffer, so AddToLoop reaches the end without wrapping around.
    std::vector<int16_t> effect(buffer.samples.size());
    buffer.AddToLoop(effect, 0, PeakLevel(root, 0.7f) / buffer.Peak());
    return effect;
}

std::vector<int16_t> Synth::RenderTune(const std::string& path, const std::string& instrumentsPath,
                                       std::string& error) {
    const Instruments instruments = ReadInstruments(instrumentsPath, error);
    if (!error.empty()) return {};
    XmlFile file(path);
    const pugi::xml_node root = file.Root();
    // The limits also prevent a division by 0. Tempo 120 gives beats of 0.5 seconds and steps of
    // 0.25.
    const float beatSeconds = 60 / std::clamp(root.attribute("tempo").as_float(120), 30.f, 300.f);
    const float stepSeconds = beatSeconds / 2;  // Each step is an eighth note.

    // Each section is rendered only once, even if it is played several times.
    struct Section {
        size_t steps = 0;
        SoundBuffer sound{0};
    };
    std::map<std::string, Section, std::less<>> sections;
    for (pugi::xml_node node : root.children("section")) {
        Section& section = sections[node.attribute("name").value()];
        std::vector<MusicPart> parts;
        for (pugi::xml_node part : node.children()) {
            parts.emplace_back(file, part, instruments);
            // The longest part sets the length of the section, and Render repeats the shorter ones
            // to fill it.
            section.steps = std::max(section.steps, parts.back().StepCount());
        }
        // Has to be checked before the buffer is allocated for this length.
        if (float(section.steps) * stepSeconds > MaxTuneSeconds)
            file.ReportError(node, "the section takes more than three minutes");
        if (!file.Error().empty()) break;
        constexpr float secondsForLastNotes = 1;  // They fade out after the section's end.
        section.sound = SoundBuffer(float(section.steps) * stepSeconds + secondsForLastNotes);
        for (const MusicPart& part : parts) part.Render(section.sound, section.steps, stepSeconds);
        const float echoDelay = stepSeconds * 1.5f;
        section.sound.AddEcho(echoDelay, root.attribute("echo").as_float(0.2f));
    }

    std::vector<const Section*> order;
    std::istringstream names(root.attribute("order").value());
    size_t steps = 0;
    for (std::string name; names >> name;) {
        const auto found = sections.find(name);
        if (found == sections.end()) {
            file.ReportError(root, "there is no section \"" + name + "\"");
            break;
        }
        // The pointers stay valid because a std::map doesn't move its elements.
        order.push_back(&found->second);
        steps += found->second.steps;
    }
    if (steps == 0 || float(steps) * stepSeconds > MaxTuneSeconds)
        file.ReportError(root, "the sections in \"order\" have no notes or take more than three minutes");
    error = file.Error();
    if (!error.empty()) return {};

    // One peak for all sections keeps their loudness relative to each other.
    float peak = 0;
    for (const Section* section : order) peak = std::max(peak, section->sound.Peak());
    std::vector<int16_t> tune(size_t(float(steps) * stepSeconds * SoundRate) * 2);
    size_t firstStep = 0;
    for (const Section* section : order) {
        // The start is computed from the sum of steps, so rounding errors don't add up. The last
        // notes and echoes of a section run into the next one, and those of the last section into
        // the beginning of the tune.
        section->sound.AddToLoop(tune, size_t(float(firstStep) * stepSeconds * SoundRate),
                                 PeakLevel(root, 0.6f) / peak);
        firstStep += section->steps;
    }
    return tune;
}
