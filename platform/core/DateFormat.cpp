/*
 * Writes and reads dates through ICU with Chinese names. Each thread keeps one formatter for each
 * pattern. Writing gives it the wanted zone anew every time, while reading fills a copy of its
 * calendar and leaves the kept one as it was.
 */
#include "platform/core/DateFormat.h"

#include <QRegularExpression>

#include <unicode/smpdtfmt.h>

#include <map>

namespace {
constexpr qint64 startOf2000 = 946684800000;

icu::UnicodeString toICU(const QString& text) { return {text.utf16(), int32_t(text.size())}; }

// Making one takes far longer than using it, and only one thread may use it.
icu::SimpleDateFormat& formatterFor(const QString& pattern) {
    thread_local std::map<QString, icu::SimpleDateFormat> formatters;
    UErrorCode status = U_ZERO_ERROR;
    const auto [entry, isNew] = formatters.try_emplace(pattern, toICU(pattern), icu::Locale::getChina(), status);
    icu::SimpleDateFormat& formatter = entry->second;
    if (isNew) {
        // Lets date() refuse 2016-02-30 instead of turning it into 1 March.
        formatter.setCalendarLenient(false);
        // Two-digit years count from 2000 on: 05 is 2005 and 99 is 2099.
        formatter.set2DigitYearStart(startOf2000, status);
        formatter.setBooleanAttribute(UDAT_PARSE_PARTIAL_LITERAL_MATCH, false, status);
        formatter.setBooleanAttribute(UDAT_PARSE_ALLOW_WHITESPACE, false, status);
    }
    return formatter;
}

icu::TimeZone* newICUZone(const QTimeZone& zone) {
    QString name = QString::fromLatin1(zone.id());
    // Qt names a fixed offset UTC+08:00, ICU GMT+08:00. The caller owns the zone until
    // adoptTimeZone() takes it over.
    return icu::TimeZone::createTimeZone(toICU(name.replace("UTC", "GMT")));
}

QString relativeDay(const QDate& day, const QTimeZone& zone) {
    static const QStringList words{"前天", "昨天", "今天", "明天", "后天"};
    // Today has index 2, so yesterday gives -1 + 2 = 1. Further away the answer is empty, and
    // mediumText() writes the date.
    return words.value(QDateTime::currentDateTime().toTimeZone(zone).date().daysTo(day) + 2);
}
}

QString DateFormat::text(const QDateTime& date, const QString& pattern, const QTimeZone& zone) {
    if (!date.isValid()) return {};
    icu::SimpleDateFormat& formatter = formatterFor(pattern);
    formatter.adoptTimeZone(newICUZone(zone));
    icu::UnicodeString result;
    formatter.format(UDate(date.toMSecsSinceEpoch()), result);
    return QString::fromUtf16(result.getBuffer(), result.length());
}

QDateTime DateFormat::date(const QString& text, const QString& pattern, const QTimeZone& zone) {
    // "MM-dd" becomes "M-d", which reads 3 as well as 03. In "yyyyMMdd" the fields touch and keep
    // their width, or their digits couldn't be told apart.
    static const QRegularExpression twoDigitsAlone("(?<![yMdHhmsS])([MdHhms])\\1(?![yMdHhmsS])"); // one will do
    const icu::SimpleDateFormat& formatter = formatterFor(QString(pattern).replace(twoDigitsAlone, "\\1"));
    if (!formatter.getCalendar()) return {};
    const std::unique_ptr<icu::Calendar> calendar(formatter.getCalendar()->clone());
    calendar->adoptTimeZone(newICUZone(zone));
    calendar->clear();
    // After clear() a missing year would mean 1970; now "HH:mm" reads 15:04 as that time on 1
    // January 2000.
    calendar->set(UCAL_YEAR, 2000);

    icu::ParsePosition position(0);
    formatter.parse(toICU(text), *calendar, position);
    UErrorCode status = U_ZERO_ERROR;
    const UDate moment = calendar->getTime(status);
    // Empty text would end at index 0, its own size, and pass for the start of 2000.
    if (text.isEmpty() || position.getIndex() != text.size() || U_FAILURE(status)) return {};
    return QDateTime::fromMSecsSinceEpoch(qint64(moment), zone);
}

QString DateFormat::mediumText(const QDateTime& date, Parts parts, bool relativeDays, const QTimeZone& zone) {
    QStringList words;
    if (parts != Parts::Time) {
        const QString word = relativeDays ? relativeDay(date.toTimeZone(zone).date(), zone) : QString();
        words << (word.isEmpty() ? text(date, "yyyy年M月d日", zone) : word);
    }
    if (parts != Parts::Date) words << text(date, "ah:mm", zone);
    return words.join(' ');
}
