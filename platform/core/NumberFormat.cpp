/*
 * Splits a pattern into the text before the number, the digit form and the text after it, then
 * fills the form. The magnitude is rounded first, and trimming, padding and grouping work on its
 * digits as text. The sign goes before everything, so -1.5 in "$0.00" becomes "-$1.50".
 */
#include "platform/core/NumberFormat.h"

#include <QRegularExpression>

#include <charconv>
#include <cmath>

namespace {
// With exactly so many decimals, whatever the user's locale.
QString fixed(double number, int decimals) {
    char buffer[400]; // holds the largest double with all decimals that a pattern asks for
    const auto end =
        std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::fixed, decimals);
    return end.ec == std::errc() ? QString::fromLatin1(buffer, end.ptr - buffer) : QString();
}
}

QString NumberFormat::text(double number, const QString& pattern) {
    static const QRegularExpression form("([#,]*)([0,]*)(?:\\.(0*)(#*))?");
    qsizetype start = 0;
    while (start < pattern.size() && !QStringLiteral("#0.").contains(pattern[start]))
        ++start;
    const auto match = form.match(pattern, start, QRegularExpression::NormalMatch,
                                  QRegularExpression::AnchorAtOffsetMatchOption);
    const qsizetype wholeDigits = match.captured(2).count('0');
    // "0.0##" gives fewest 1 and most 3: 2.5 is written as "2.500", and the loop below cuts it
    // back to "2.5".
    const qsizetype fewest = match.captured(3).size(), most = fewest + match.captured(4).size();

    const QStringList digits = fixed(std::abs(number), int(most)).split('.');
    QString whole = digits.first(), decimals = digits.value(1);
    while (decimals.size() > fewest && decimals.endsWith('0'))
        decimals.chop(1);
    // "#.##" shows 0.5 as ".5", but 0 stays "0", since its decimals are all trimmed by now.
    if (wholeDigits == 0 && whole == "0" && !decimals.isEmpty()) whole.clear();
    whole = whole.rightJustified(wholeDigits, '0');
    // Judged by the rounded digits, so that -0.001 in "0.00" gives "0.00" and not "-0.00".
    const bool isZero =
        !whole.contains(QRegularExpression("[1-9]")) && !decimals.contains(QRegularExpression("[1-9]"));
    // Groups are of three wherever the pattern has its comma: 1234567 gets one at 4, then at 1,
    // and becomes "1,234,567".
    if (match.captured(1).contains(',') || match.captured(2).contains(','))
        for (qsizetype i = whole.size() - 3; i > 0; i -= 3)
            whole.insert(i, ',');

    const QString sign = number < 0 && !isZero ? "-" : "";
    const QString value = decimals.isEmpty() ? whole : whole + '.' + decimals;
    return sign + pattern.left(start) + value + pattern.mid(match.capturedEnd());
}
