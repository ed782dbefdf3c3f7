/*
 * Turns counts, sizes, prices and dates into short text for display. Large counts go through
 * inTenThousands or the W forms, and the date methods share relative, differing only in their
 * pattern. Nothing is kept between calls.
 */
#include "app/ZQFramework/Category/ZQ50Formater.h"

#include "platform/core/DateFormat.h"
#include "platform/core/Now.h"

namespace {
QString fixed(double number, int decimals) { return QString::number(number, 'f', decimals); }

// 15000 becomes 1.5, and 20000 becomes 2.0 and then 2. With a single decimal, ".0" can only stand
// at the number's end, so removing it cuts no other digits.
QString inTenThousands(quint64 count, const QString& unit) {
    QString text = fixed(count / 10000.0, 1) + " 万" + unit;
    return text.remove(".0");
}

// Today and yesterday by their names; other days by a pattern, which begins with the year where it isn't this
// one.
QString relative(const QDateTime& date, const QString& pattern) {
    // Days are compared in local time. For today and yesterday the pattern is ignored, so seconds
    // never appear there; a date in the future goes by the pattern.
    const QDate day = date.toLocalTime().date(), today = currentDateTime().date();
    if (day == today) return "今天" + DateFormat::text(date, "HH:mm");
    if (day == today.addDays(-1)) return "昨天" + DateFormat::text(date, "HH:mm");
    return DateFormat::text(date, day.year() == today.year() ? pattern : "yyyy-" + pattern);
}
}

QString ZQ50Formater::stringFromFileSize(quint64 bytes) {
    // Each limit lies just under 1024, so that rounding can't write "1024.0" of a unit: 1023 bytes
    // already read "1.0 KB".
    if (bytes <= 1022) return QString::number(bytes) + " bytes";
    const double kilobytes = bytes / 1024.0;
    if (kilobytes < 1023) return fixed(kilobytes, 1) + " KB";
    if (kilobytes / 1024 < 1023) return fixed(kilobytes / 1024, 1) + " MB";
    return fixed(kilobytes / 1024 / 1024, 1) + " GB";
}

QString ZQ50Formater::stringFromWordCount(quint64 count) {
    return count < 10000 ? QString::number(count) : inTenThousands(count, "字");
}

QString ZQ50Formater::stringFromClickCount(quint64 count) {
    return count < 10000 ? QString::number(count) + "次" : inTenThousands(count, "次");
}

QString ZQ50Formater::stringFromRoundingNumber(quint64 count) {
    if (count <= 99999) return QString::number(count);
    // A tenth of ten thousand is a thousand, so this rounds to thousands: 123456 gives 123 and
    // "12.3W", 123500 gives "12.4W". A tenth of 0 is left out, so 120000 reads "12W".
    const quint64 tenths = (count + 500) / 1000;
    return QString::number(tenths / 10) + (tenths % 10 ? '.' + QString::number(tenths % 10) : "") + 'W';
}

QString ZQ50Formater::stringFromUnroundingNumber(quint64 count) {
    // Cutting to whole thousands first leaves nothing to round up: 123999 becomes 123000 and reads
    // "12.3W".
    return count <= 99999 ? QString::number(count) : stringFromRoundingNumber(count / 1000 * 1000);
}

QString ZQ50Formater::stringForPrice(double price) {
    QString text = fixed(price, 2);
    // The point stops the loop, so zeros before it survive: "100.00" shrinks to "100." and then to
    // "100".
    while (text.endsWith('0'))
        text.chop(1);
    if (text.endsWith('.')) text.chop(1);
    return text;
}

QString ZQ50Formater::yuanText(double yuan) { return "￥" + fixed(yuan, 2); }
// Only an exact 0 is free; 0.001 would read "￥0.00".
QString ZQ50Formater::yuanOrFreeText(double yuan) { return yuan == 0 ? "免费" : yuanText(yuan); }

QString ZQ50Formater::stringFromInterval(double milliseconds, const QString& pattern) {
    return DateFormat::text(QDateTime::fromMSecsSinceEpoch(qint64(milliseconds)), pattern);
}

QString ZQ50Formater::dateStringWithDate(const QDateTime& date) { return relative(date, "MM-dd"); }

QString ZQ50Formater::dateTimeStringWithDate(const QDateTime& date) {
    return relative(date, "MM-dd HH:mm:ss");
}

QString ZQ50Formater::dateTimeStringNoSecondsWithDate(const QDateTime& date) {
    return relative(date, "MM-dd HH:mm");
}
