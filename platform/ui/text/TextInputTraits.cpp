/*
 * Decides which characters a kind of keyboard lets through and which hints Qt's input method gets
 * for it. Both functions depend on their arguments alone.
 */
#include "platform/ui/text/TextInputTraits.h"

bool TextInputTraits::canType(KeyboardType keyboard, const QString& typed) {
    const char* more = keyboard == NumberPad    ? ""
                       : keyboard == DecimalPad ? "."
                       : keyboard == PhonePad   ? "+*#,;"
                                                : nullptr;
    // A null pointer means no limit, so other keyboards take any character. On the pads an empty
    // string passes too, having no character that could fail.
    if (!more) return true;
    return std::all_of(typed.begin(), typed.end(), [more](QChar character) {
        return (character >= '0' && character <= '9') || QString(more).contains(character);
    });
}

Qt::InputMethodHints TextInputTraits::hints(KeyboardType keyboard, bool secret) {
    Qt::InputMethodHints hints;
    // Set before the switch, so that the hints for a secret go along with those of any keyboard.
    if (secret) hints |= Qt::ImhHiddenText | Qt::ImhSensitiveData | Qt::ImhNoPredictiveText;
    switch (keyboard) {
    case NumberPad:
        return hints | Qt::ImhDigitsOnly;
    case DecimalPad:
        return hints | Qt::ImhFormattedNumbersOnly;
    case PhonePad:
        return hints | Qt::ImhDialableCharactersOnly;
    case EmailAddress:
        return hints | Qt::ImhEmailCharactersOnly;
    case URL:
        return hints | Qt::ImhUrlCharactersOnly;
    default:
        return hints;
    }
}

#include "moc_TextInputTraits.cpp"
