/*
 * Makes samples and word times of a text: it is cut into runs of one language, which the library
 * speaks one after the other into the same Rendering. The library works synchronously, so its
 * callback has filled in a run's sound before the next run begins, and the counts of what came
 * before can be moved on in between. Voice and parameters stay set in the library from call to
 * call, so each run sets its own again.
 */
#include "platform/services/speech/SpeechEngine.h"

#include <QLibrary>

#include <espeak-ng/speak_lib.h>

// Looked up by name at run time, so the program also starts where the library is missing. The
// result is then null and must not be called; isInstalled and startLibrary find that out first.
#define ESPEAK(function)                                                                                     \
    reinterpret_cast<decltype(&function)>(QLibrary::resolve(SpeechEngine::libraryName, 1, #function))

namespace {

// Plain "cmn" would say the numbers of the tones, in English.
const QByteArray mandarin = "cmn-latn-pinyin", english = "en-us";

// The language stays empty until the run's first letter is met.
struct LanguageRun {
    QByteArray language;
    QString text;
};

// What the library hands to its callback goes here.
struct Rendering {
    Utterance utterance;
    qsizetype length = 0; // of the text, in characters
    qsizetype charactersBefore = 0;
    double secondsBefore = 0;
};

// Called while espeak_Synth runs, with a piece of sound and the events that belong to it;
// user_data is the Rendering given there. The samples are null in the last call. Returning 0 lets
// the library go on.
int takeSamples(short* samples, int count, espeak_EVENT* event) {
    auto& rendering = *static_cast<Rendering*>(event->user_data);
    if (samples) rendering.utterance.samples += SoundSamples(samples, samples + count);
    for (; event->type != espeakEVENT_LIST_TERMINATED; ++event) {
        if (event->type != espeakEVENT_WORD) continue;
        // The library counts from 1 and from the start of the run. With 10 characters before the
        // run, position 3 is character 12, which in a text of 40 is 30 percent.
        const qsizetype character = rendering.charactersBefore + event->text_position - 1;
        // The time is in milliseconds from the run's start. The length isn't 0 here, since render
        // returns early for a blank text.
        rendering.utterance.words << Utterance::Word{
            rendering.secondsBefore + event->audio_position / 1000.0,
            int(std::clamp<qsizetype>(character * 100 / rendering.length, 0, 100))};
    }
    return 0;
}

// The library's sample rate; 0 when it can't be started.
int startLibrary() {
    // Only a success is kept; after a failure the next call tries again.
    static int sampleRate = 0;
    if (sampleRate > 0 || !SpeechEngine::isInstalled()) return sampleRate;
    // An error comes back as a negative number and becomes 0.
    sampleRate = std::max(
        0, ESPEAK(espeak_Initialize)(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, espeakINITIALIZE_DONT_EXIT));
    if (sampleRate > 0) ESPEAK(espeak_SetSynthCallback)(takeSamples);
    return sampleRate;
}

bool chooseVoice(const QByteArray& language, const QString& variant = {}) {
    // The library takes a variant after a plus sign: "en-us" with "f3" is "en-us+f3".
    const QByteArray voice = variant.isEmpty() ? language : language + '+' + variant.toUtf8();
    return ESPEAK(espeak_SetVoiceByName)(voice.constData()) == EE_OK;
}

// Digits and marks go with the letters before them; a text without letters, with the text before it.
QList<LanguageRun> runsOf(const QString& text) {
    // Kept between calls, and phonemes changes it for render too.
    static QByteArray latest = mandarin;
    QList<LanguageRun> runs{{}};
    for (const QChar character : text) {
        if (character.isLetter()) {
            latest = character.script() == QChar::Script_Latin ? english : mandarin;
            // Digits at the very beginning wait in a run without a language and join the first
            // letter: "3只cat 5" becomes "3只" and "cat 5".
            if (!runs.last().language.isEmpty() && runs.last().language != latest) runs.emplaceBack();
            runs.last().language = latest;
        }
        // One character stays one character, so positions still fit the text. A null would end the
        // text early for the library.
        runs.last().text += character.isSpace() || character.isNull() ? QChar(' ') : character;
    }
    // Needed when there was no letter at all; otherwise the last run has this language already.
    runs.last().language = latest;
    return runs;
}

bool renderRun(const LanguageRun& run, const SpeechSettings& settings, bool isLast, Rendering& rendering) {
    constexpr int slowest = 80, wordsPerStep = 2; // words a minute
    if (!chooseVoice(run.language, settings.voice)) return false;
    // From 82 to 280 words a minute; a speed of 60 gives 200.
    ESPEAK(espeak_SetParameter)(espeakRATE, slowest + wordsPerStep * std::clamp(settings.speed, 1, 100), 0);
    ESPEAK(espeak_SetParameter)(espeakVOLUME, settings.volume, 0);
    ESPEAK(espeak_SetParameter)(espeakPITCH, settings.pitch, 0);
    const QByteArray text = run.text.toUtf8();
    // Only the last run ends with a pause, so a change of language within a sentence isn't heard
    // as its end.
    const unsigned flags = espeakCHARS_UTF8 | (isLast ? espeakENDPAUSE : 0);
    // The size includes the closing zero.
    return ESPEAK(espeak_Synth)(text.constData(), size_t(text.size()) + 1, 0, POS_CHARACTER, 0, flags,
                                nullptr, &rendering) == EE_OK;
}

}

bool SpeechEngine::isInstalled() { return ESPEAK(espeak_Initialize) != nullptr; }

Queue& SpeechEngine::queue() {
    static auto* worker = new Queue("speech"); // the program doesn't wait for it to end
    return *worker;
}

QList<SpeechVoice> SpeechEngine::voices() {
    // Both languages must be there, since a text can mix them. The names below are variants, which
    // go with either.
    if (!startLibrary() || !chooseVoice(mandarin) || !chooseVoice(english)) return {};
    return {{"m3", "男声"}, {"f3", "女声"}};
}

// Nothing means a failure; a blank text gives an utterance with a sample rate but no samples.
std::optional<Utterance> SpeechEngine::render(const QString& text, const SpeechSettings& settings) {
    Rendering rendering;
    Utterance& utterance = rendering.utterance;
    utterance.sampleRate = startLibrary();
    if (!utterance.sampleRate) return {};
    if (text.trimmed().isEmpty()) return utterance;

    // Counted in code points, as the library counts, and not in UTF-16 units.
    rendering.length = text.toUcs4().size();
    const QList<LanguageRun> runs = runsOf(text);
    for (const LanguageRun& run : runs) {
        if (!renderRun(run, settings, &run == &runs.last(), rendering)) return {};
        rendering.charactersBefore += run.text.toUcs4().size();
        // Taken from the samples themselves, so the next run's words start where its sound does.
        rendering.secondsBefore = double(utterance.samples.size()) / utterance.sampleRate;
    }
    return utterance;
}

QString SpeechEngine::phonemes(const QString& text) {
    QStringList clauses;
    for (const LanguageRun& run : runsOf(text)) {
        if (!startLibrary() || !chooseVoice(run.language)) return {};
        const QByteArray bytes = run.text.toUtf8();
        // Each call reads one clause and moves the pointer behind it, or sets it to null at the
        // end of the text.
        for (const void* rest = bytes.constData(); rest;)
            clauses << QString::fromUtf8(ESPEAK(espeak_TextToPhonemes)(&rest, espeakCHARS_UTF8, 0));
    }
    return clauses.join(' ');
}
