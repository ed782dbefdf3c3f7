/*
 * Fills a format in the style of printf with values for a query. The format is read once from left
 * to right, and each known conversion takes the next value and writes it through its function in
 * the table. Written values are not read again, so a percent sign inside one stays as it is.
 */
#include "app/ZQFramework/Category/NSString/Sql.h"

namespace {
// Doubled quotes keep the text inside its literal: O'Neil becomes O''Neil. The quotes around it
// come from the format.
QString asText(const QVariant& value) { return value.toString().replace('\'', "''"); }
QString asFraction(const QVariant& value) { return QString::number(value.toDouble(), 'f', 6); }

// The value is cut to the width of Number, so -1 written with %u becomes 4294967295.
template <typename Number, int base = 10>
QString as(const QVariant& value) {
    return QString::number(Number(value.toLongLong()), base);
}

struct Conversion {
    QStringView letters;
    QString (*write)(const QVariant&);
};

const Conversion* conversionAtStartOf(QStringView text) {
    static constexpr Conversion conversions[] = {
        {u"@", asText},       {u"d", as<qint32>},    {u"D", as<qint32>},      {u"i", as<qint32>},
        {u"u", as<quint32>},  {u"U", as<quint32>},   {u"x", as<quint32, 16>}, {u"X", as<quint32, 16>},
        {u"f", asFraction},   {u"ld", as<qint64>},   {u"lu", as<quint64>},    {u"lf", asFraction},
        {u"lld", as<qint64>}, {u"llu", as<quint64>}, {u"zd", as<qint32>}};
    // No entry begins with another one, so their order is free. A new entry that does must stand
    // before the shorter one. The table is static, which keeps the returned pointer valid.
    for (const Conversion& conversion : conversions)
        if (text.startsWith(conversion.letters)) return &conversion;
    return nullptr;
}
}

QString sqlStringWithFormat(const QString& format, const QVariantList& values) {
    QString result;
    result.reserve(format.size());
    qsizetype nextValue = 0;
    for (qsizetype place = 0; place < format.size(); ++place) {
        const QStringView rest = QStringView(format).mid(place + 1);
        if (format[place] != '%') {
            result += format[place];
        } else if (const Conversion* conversion = conversionAtStartOf(rest)) {
            // Past the end of the list value() gives an invalid variant, which is written as an
            // empty text or as zero.
            result += conversion->write(values.value(nextValue++));
            // This skips the letters and the loop's own step the percent sign: for "%zd" 2 and 1.
            place += conversion->letters.size();
        } else {
            // "%%" gives one percent sign and uses up no value. A percent sign at the very end
            // adds nothing.
            result += rest.left(1);
            ++place;
        }
    }
    return result;
}
