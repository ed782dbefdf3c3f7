#include "platform/core/DateFormat.h"

#include <QLocale>

namespace {
// A run of one pattern letter, or plain text.
struct Field {
    QChar letter; // null for plain text
    int width = 0;
    QString text;

    bool isPlain() const { return letter.isNull(); }
    bool isName() const { return letter == 'M' && width > 2; }
    bool isNumber() const { return !isPlain() && !isName() && QStringLiteral("yMdHhmsS").contains(letter); }
};

QList<Field> fieldsOf(const QString& pattern) {
    QList<Field> fields;
    const auto addText = [&](const QString& text) {
        if (fields.isEmpty() || !fields.last().isPlain()) fields << Field{};
        fields.last().text += text;
    };
    bool quoted = false;
    for (qsizetype i = 0; i < pattern.size(); ++i) {
        const QChar c = pattern[i];
        if (c == '\'') {
            const bool doubled = i + 1 < pattern.size() && pattern[i + 1] == '\'';
            doubled ? (addText("'"), void(++i)) : void(quoted = !quoted);
        } else if (quoted || c.unicode() > 'z' || !c.isLetter())
            addText(c);
        else if (!fields.isEmpty() && fields.last().letter == c)
            ++fields.last().width;
        else
            fields << Field{c, 1, {}};
    }
    return fields;
}

const QLocale& locale() {
    static const QLocale chinese(QLocale::Chinese, QLocale::China);
    return chinese;
}

QString padded(int number, int width) { return QString::number(number).rightJustified(width, '0'); }

QString offsetText(int seconds, int width) {
    if (seconds == 0 && width == 5) return "Z";
    const QString colon = width > 3 ? ":" : "";
    const int minutes = std::abs(seconds) / 60;
    const QString offset =
        (seconds < 0 ? '-' : '+') + padded(minutes / 60, 2) + colon + padded(minutes % 60, 2);
    return width == 4 ? "GMT" + offset : offset;
}

QString fieldText(const Field& field, const QDateTime& moment) {
    const QDate date = moment.date();
    const QTime time = moment.time();
    switch (field.letter.unicode()) {
    case 0:
        return field.text;
    case 'y':
        return field.width == 2 ? padded(date.year() % 100, 2) : padded(date.year(), field.width);
    case 'M':
        if (!field.isName()) return padded(date.month(), field.width);
        return locale().standaloneMonthName(date.month(),
                                            field.width == 3 ? QLocale::ShortFormat : QLocale::LongFormat);
    case 'd':
        return padded(date.day(), field.width);
    case 'E':
        return locale().dayName(date.dayOfWeek(),
                                field.width < 4 ? QLocale::ShortFormat : QLocale::LongFormat);
    case 'a':
        return time.hour() < 12 ? "上午" : "下午";
    case 'H':
        return padded(time.hour(), field.width);
    case 'h':
        return padded((time.hour() + 11) % 12 + 1, field.width);
    case 'm':
        return padded(time.minute(), field.width);
    case 's':
        return padded(time.second(), field.width);
    case 'S':
        return padded(time.msec(), 3).leftJustified(field.width, '0').left(field.width);
    case 'Z':
        return offsetText(moment.offsetFromUtc(), field.width);
    default:
        return QString(field.width, field.letter);
    }
}

class Reader {
public:
    Reader(const QString& text, const QList<Field>& fields) : text(text), fields(fields) {}

    QDateTime read(const QTimeZone& zone) {
        for (qsizetype i = 0; i < fields.size(); ++i)
            if (!take(fields[i], i + 1 < fields.size() && fields[i + 1].isNumber())) return {};
        if (position != text.size()) return {};
        if (afternoon) hour = hour % 12 + (*afternoon ? 12 : 0);
        const QDate date(year, month, day);
        const QTime time(hour, minute, second, millisecond);
        if (!date.isValid() || !time.isValid()) return {};
        return offset ? QDateTime(date, time, QTimeZone(*offset)) : QDateTime(date, time, zone);
    }

private:
    bool take(const Field& field, bool numberFollows) {
        if (field.isPlain()) return takeText(field.text);
        if (field.letter == 'a') return takeHalfOfDay();
        if (field.letter == 'Z') return takeOffset();
        if (field.letter == 'E') return takeDayName();
        int* target = field.isNumber() ? value(field.letter) : nullptr;
        if (!target) return false;
        const qsizetype start = position;
        const qsizetype most = numberFollows || field.letter == 'S' ? field.width : 9;
        while (position < text.size() && position - start < most && text[position].isDigit())
            ++position;
        if (position == start) return false;
        QString digits = text.mid(start, position - start);
        if (field.letter == 'S') digits = digits.leftJustified(3, '0').left(3);
        *target = digits.toInt();
        if (field.letter == 'y' && field.width == 2 && digits.size() == 2) *target += 2000;
        return true;
    }

    int* value(QChar letter) {
        switch (letter.unicode()) {
        case 'y':
            return &year;
        case 'M':
            return &month;
        case 'd':
            return &day;
        case 'H':
        case 'h':
            return &hour;
        case 'm':
            return &minute;
        case 's':
            return &second;
        case 'S':
            return &millisecond;
        default:
            return nullptr;
        }
    }

    bool takeText(const QString& expected) {
        if (QStringView(text).mid(position, expected.size()) != expected) return false;
        position += expected.size();
        return true;
    }

    bool takeDayName() {
        for (const auto format : {QLocale::LongFormat, QLocale::ShortFormat})
            for (int weekday = 1; weekday <= 7; ++weekday)
                if (takeText(locale().dayName(weekday, format))) return true;
        return false;
    }

    bool takeHalfOfDay() {
        afternoon = takeText("下午");
        return *afternoon || takeText("上午");
    }

    bool takeOffset() {
        if (takeText("Z")) return offset.emplace(0), true;
        takeText("GMT");
        const int sign = takeText("+") ? 1 : takeText("-") ? -1 : 0;
        const QString digits = text.mid(position, 5).remove(':').left(4);
        bool valid = false;
        const int value = digits.toInt(&valid);
        if (!sign || digits.size() != 4 || !valid) return false;
        position += text.mid(position, 5).contains(':') ? 5 : 4;
        offset = sign * (value / 100 * 3600 + value % 100 * 60);
        return true;
    }

    const QString& text;
    const QList<Field>& fields;
    qsizetype position = 0;
    int year = 2000, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;
    std::optional<bool> afternoon;
    std::optional<int> offset;
};

QString relativeDay(const QDate& day, const QTimeZone& zone) {
    switch (QDateTime::currentDateTime().toTimeZone(zone).date().daysTo(day)) {
    case -2:
        return "前天";
    case -1:
        return "昨天";
    case 0:
        return "今天";
    case 1:
        return "明天";
    case 2:
        return "后天";
    default:
        return {};
    }
}
}

QString DateFormat::text(const QDateTime& date, const QString& pattern, const QTimeZone& zone) {
    if (!date.isValid()) return {};
    const QDateTime moment = date.toTimeZone(zone);
    QString result;
    for (const Field& field : fieldsOf(pattern))
        result += fieldText(field, moment);
    return result;
}

QDateTime DateFormat::date(const QString& text, const QString& pattern, const QTimeZone& zone) {
    return Reader(text, fieldsOf(pattern)).read(zone);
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
