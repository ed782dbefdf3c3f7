#pragma once

#include <QObject>

// What a text input wants of the keyboard.
class TextInputTraits {
    Q_GADGET
public:
    enum KeyboardType {
        DefaultKeyboard,
        ASCIICapable,
        NumbersAndPunctuation,
        URL,
        NumberPad,
        PhonePad,
        NamePhonePad,
        EmailAddress,
        DecimalPad
    };
    Q_ENUM(KeyboardType)
    enum ReturnKeyType { DefaultReturn, Go, Google, Join, Next, Route, Search, Send, Yahoo, Done };
    Q_ENUM(ReturnKeyType)
    enum AutocapitalizationType { NoCapitals, Words, Sentences, AllCharacters };
    Q_ENUM(AutocapitalizationType)

    // Pads of digits have no other keys.
    static bool canType(KeyboardType keyboard, const QString& typed);
    static Qt::InputMethodHints hints(KeyboardType keyboard, bool secret);
};
