/*
 * Turns XML property lists into QVariants and back. Parser descends through the elements with one
 * QXmlStreamReader, in which the first fault is raised; that ends the parser's loops, and error()
 * reports it. parse() throws a faulty result away, while salvage() keeps what was read before.
 * Writer appends to one buffer and remembers when a value has no form, upon which write() gives
 * nothing.
 */
#include "platform/core/PropertyList.h"

#include "platform/core/Files.h"
#include "platform/core/Log.h"

#include <QDateTime>
#include <QXmlStreamReader>

#include <cmath>
#include <limits>

namespace {
constexpr int deepest = 256; // far beyond any list of ours; keeps a hostile file from exhausting the stack

class Parser {
public:
    explicit Parser(const QByteArray& xml) : reader(xml) {}

    // Takes the value within a plist element, or a root element that is itself the value. Reading
    // goes on to the end of the text, so that a file cut off after its value counts as faulty too.
    QVariant root() {
        if (!reader.readNextStartElement()) return {};
        QVariant value;
        if (reader.name() != u"plist")
            value = this->value();
        else if (reader.readNextStartElement()) {
            value = this->value();
            reader.skipCurrentElement();
        }
        while (!reader.atEnd())
            reader.readNext();
        return value;
    }

    QString error() const {
        return reader.hasError()
                   ? QStringLiteral("line %1: %2").arg(reader.lineNumber()).arg(reader.errorString())
                   : QString();
    }

private:
    // Reads the element that has just begun, to its end.
    QVariant value() {
        // Copied, as name() is a view into the reader, which moves on below.
        const QString kind = reader.name().toString();
        if (kind == "dict") return nested(&Parser::map);
        if (kind == "array") return nested(&Parser::list);
        // Goes to the end tag and faults on an element inside, so maps and lists must be dealt
        // with before.
        const QString text = reader.readElementText();
        if (kind == "string") return text;
        if (kind == "true") return true;
        if (kind == "false") return false;
        if (kind == "integer") return integer(text.trimmed());
        if (kind == "real") return real(text.trimmed());
        if (kind == "date") return expected(QDateTime::fromString(text.trimmed(), Qt::ISODate), "date");
        if (kind == "data") return bytes(text);
        return fail("unknown element " + kind);
    }

    // Counts the levels of maps and lists together: the 256th is read, the 257th is a fault. The
    // count isn't lowered then, as the fault ends the parse.
    QVariant nested(QVariant (Parser::*read)()) {
        if (++depth > deepest) return fail("nested too deeply");
        const QVariant value = (this->*read)();
        --depth;
        return value;
    }

    // After a fault it holds the entries before.
    QVariant map() {
        QVariantMap map;
        while (reader.readNextStartElement()) {
            if (reader.name() != u"key") fail("a value without a key");
            const QString key = reader.readElementText();
            if (!reader.readNextStartElement()) fail("a key without a value");
            const QVariant value = reader.hasError() ? QVariant() : this->value();
            // The entry in which the fault lies is dropped, however much of it was read: of a map
            // with a = 1 and a map b that breaks off after its first entry, a alone is left.
            if (reader.hasError()) break;
            // A repeated key takes the later value.
            map.insert(key, value);
        }
        return map;
    }

    QVariant list() {
        QVariantList list;
        while (reader.readNextStartElement())
            list << value();
        return list;
    }

    QVariant integer(const QString& text) {
        bool valid = false;
        const qlonglong number = text.toLongLong(&valid);
        if (valid) return number;
        // For numbers above 9223372036854775807, such as 18446744073709551615.
        const qulonglong large = text.toULongLong(&valid);
        return valid ? QVariant(large) : fail("no integer");
    }

    QVariant real(const QString& text) {
        bool valid = false;
        const double number = text.toDouble(&valid);
        return valid ? QVariant(number) : fail("no number");
    }

    QVariant expected(const QDateTime& date, const QString& what) {
        return date.isValid() ? QVariant(date) : fail("no " + what);
    }

    QVariant bytes(const QString& text) {
        // Base64 is often broken into indented lines, so the white space goes first; a foreign
        // character is then a fault instead of being skipped.
        const auto decoded = QByteArray::fromBase64Encoding(text.simplified().remove(' ').toLatin1(),
                                                            QByteArray::AbortOnBase64DecodingErrors);
        return decoded ? QVariant(*decoded) : fail("no data");
    }

    // Keeps the first fault, as later ones may be mere consequences. A raised error puts the
    // reader at its end, so that the callers' loops stop.
    QVariant fail(const QString& reason) {
        if (!reader.hasError()) reader.raiseError(reason);
        return {};
    }

    QXmlStreamReader reader;
    int depth = 0;
};

class Writer {
public:
    QByteArray xml = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n";
    QString error;

    // Goes on after a value without a form; the error then makes write() drop the whole text.
    void value(const QVariant& value) {
        switch (value.typeId()) {
        case QMetaType::QVariantMap:
            return map(value.toMap());
        case QMetaType::QVariantList:
        case QMetaType::QStringList:
            return list(value.toList());
        case QMetaType::QString:
            return element("string", escaped(value.toString()));
        case QMetaType::Bool:
            xml += value.toBool() ? "<true/>\n" : "<false/>\n";
            return;
        case QMetaType::Double:
        case QMetaType::Float:
            return element("real", real(value));
        case QMetaType::QDateTime:
            // In UTC, so that the text means the same instant in whatever time zone it is read.
            return element("date", value.toDateTime().toUTC().toString(Qt::ISODateWithMs).toLatin1());
        case QMetaType::QByteArray:
            return element("data", value.toByteArray().toBase64());
        case QMetaType::Int:
        case QMetaType::UInt:
        case QMetaType::Long:
        case QMetaType::ULong:
        case QMetaType::LongLong:
        case QMetaType::ULongLong:
        case QMetaType::Short:
        case QMetaType::UShort:
            return element("integer", value.toString().toLatin1());
        default:
            error = QStringLiteral("a property list can't hold %1")
                        .arg(value.isValid() ? value.typeName() : "nothing");
        }
    }

private:
    void element(const char* kind, const QByteArray& content) {
        xml.append('<').append(kind).append('>').append(content).append("</").append(kind).append(">\n");
    }

    void map(const QVariantMap& map) {
        xml += "<dict>\n";
        for (auto entry = map.begin(); entry != map.end(); ++entry) {
            element("key", escaped(entry.key()));
            value(entry.value());
        }
        xml += "</dict>\n";
    }

    void list(const QVariantList& list) {
        xml += "<array>\n";
        for (const QVariant& entry : list)
            value(entry);
        xml += "</array>\n";
    }

    // Enough digits to read the same number back: 9 for a float, 17 for a double. With 17, the
    // float 0.1 would become 0.10000000149011612 instead of 0.100000001.
    static QByteArray real(const QVariant& value) {
        const int digits = value.typeId() == QMetaType::Float ? std::numeric_limits<float>::max_digits10
                                                              : std::numeric_limits<double>::max_digits10;
        return QByteArray::number(value.toDouble(), 'g', digits);
    }

    // Goes character by character, so that the ampersand of an escape isn't escaped again. A
    // carriage return is written as a number, since XML readers turn a bare one into a line feed.
    // Half a surrogate pair, most control characters, U+FFFE and U+FFFF fall out.
    static QByteArray escaped(const QString& text) {
        QString result;
        result.reserve(text.size());
        for (qsizetype i = 0; i < text.size(); ++i) {
            const QChar c = text[i];
            const bool pair = c.isHighSurrogate() && i + 1 < text.size() && text[i + 1].isLowSurrogate();
            if (pair)
                result.append(c).append(text[++i]);
            else if (c == '<')
                result += "&lt;";
            else if (c == '>')
                result += "&gt;";
            else if (c == '&')
                result += "&amp;";
            else if (c == '\r')
                result += "&#13;";
            else if (c == '\n' || c == '\t' || (c >= ' ' && !c.isSurrogate() && c < QChar(0xFFFE)))
                result += c;
        }
        return result.toUtf8();
    }
};
}

QVariant PropertyList::parse(const QByteArray& xml, Error* error) {
    Parser parser(xml);
    const QVariant value = parser.root();
    // A fault counts before emptiness. Without one, an invalid value means that there was no
    // element to read, as in an empty plist.
    const QString fault = !parser.error().isEmpty() ? parser.error()
                          : value.isValid()         ? QString()
                                                    : "it holds nothing";
    if (fault.isEmpty()) return value;
    if (error) *error = {"PropertyList", 1, fault};
    return {};
}

// Gives an empty map when the root is something other than a map.
QVariantMap PropertyList::salvage(const QByteArray& xml) { return Parser(xml).root().toMap(); }

std::optional<QByteArray> PropertyList::write(const QVariant& value, Error* error) {
    Writer writer;
    writer.value(value);
    if (writer.error.isEmpty()) return writer.xml + "</plist>\n";
    if (error) *error = {"PropertyList", 2, writer.error};
    return {};
}

QVariant PropertyList::readFile(const QString& path) {
    Error error;
    const auto data = Files::read(path, &error);
    const QVariant value = data ? parse(*data, &error) : QVariant();
    if (error) LogError("%1 can't be read as a property list: %2", path, error);
    return value;
}

bool PropertyList::writeFile(const QString& path, const QVariant& value) {
    Error error;
    const auto xml = write(value, &error);
    // A value without a form fails before the file is touched, so what was there stays.
    if (xml && Files::writeAtomically(path, *xml, Files::Readers::Everybody, &error)) return true;
    LogError("%1 can't be written: %2", path, error);
    return false;
}
