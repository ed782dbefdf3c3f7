/*
 * Wraps Qt's Base64, but checks length and letters itself before decoding.
 */
#include "app/Services/OpenBooks/Kernel/Base64.h"

#include <algorithm>

QString Base64::encode(const QByteArray& bytes) { return QString::fromLatin1(bytes.toBase64()); }

std::optional<QByteArray> Base64::decode(const QString& text) {
    const bool isAscii = std::ranges::all_of(text, [](QChar letter) { return letter.unicode() < 128; });
    if (text.isEmpty() || text.size() % 4 != 0 || !isAscii) return {};
    QByteArray letters = text.toLatin1();
    // Padding goes first, or the loop below would make letters of it: "QQ==" would become "QQAA",
    // three bytes instead of one.
    while (letters.endsWith('='))
        letters.chop(1);
    constexpr char zeroBits = 'A';
    for (char& letter : letters)
        if (!std::isalnum(static_cast<unsigned char>(letter)) && letter != '+' && letter != '/')
            letter = zeroBits;
    return QByteArray::fromBase64(letters);
}
