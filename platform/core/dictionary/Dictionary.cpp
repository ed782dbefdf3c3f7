/*
 * Looks up a term in dictionary files on the device, in the background, and answers on the main
 * thread. Chinese characters are found by a text search through the unpacked character file.
 * English words go through an index that tells where their articles lie in a compressed file, and
 * just those pieces are taken from it. A missing file yields no entries instead of an error, and
 * nothing read is kept between lookups.
 */
#include "platform/core/dictionary/Dictionary.h"

#include "platform/core/Queue.h"

#include <QFile>
#include <QRegularExpression>

#include <bzlib.h>
#include <zlib.h>

#include <map>

namespace {
constexpr char characterFile[] = "/usr/share/unicode/Unihan_Readings.txt.bz2";
constexpr char wordIndex[] = "/usr/share/dictd/gcide.index";
constexpr char wordFile[] = "/usr/share/dictd/gcide.dict.dz";
constexpr int mostLookedUp = 20;

using Entries = QList<Dictionary::Entry>;

QByteArray unpackedCharacters() {
    QByteArray text;
    char buffer[1 << 16];
    BZFILE* file = BZ2_bzopen(characterFile, "rb");
    if (!file) return text;
    // The end gives 0 and an error a negative size; both stop the loop, and what was unpacked
    // until then is used.
    for (int size; (size = BZ2_bzread(file, buffer, sizeof buffer)) > 0;)
        text.append(buffer, size);
    BZ2_bzclose(file);
    return text;
}

// Lines read "U+6708", the kind of fact, and the fact, parted by tabs.
Dictionary::Entry characterIn(const QByteArray& text, char32_t character) {
    // For 0x6708 this is U+6708 between a line break and a tab, so neither a mention inside a fact
    // nor a longer code matches.
    const QByteArray start = "\nU+" + QByteArray::number(uint(character), 16).toUpper() + '\t';
    Dictionary::Entry entry{.word = QString::fromUcs4(&character, 1)};
    for (qsizetype line = text.indexOf(start); line >= 0; line = text.indexOf(start, line + 1)) {
        const qsizetype kind = line + start.size(), end = text.indexOf('\n', kind);
        const QList<QByteArray> fact = text.mid(kind, end - kind).split('\t');
        if (fact[0] == "kMandarin") entry.reading = QString::fromUtf8(fact.value(1));
        if (fact[0] == "kDefinition") entry.meaning = QString::fromUtf8(fact.value(1));
        // Relies on a character's lines standing together: the first line of another one ends the
        // search, which spares going through the rest of the text.
        if (!text.mid(end).startsWith(start)) break;
    }
    return entry;
}

Entries charactersOf(const QString& term) {
    QList<char32_t> wanted;
    // UCS-4 keeps characters beyond 16 bits in one piece. Repeated ones are looked up once, in the
    // order of their first appearance.
    for (const uint character : term.toUcs4())
        if (QChar::script(character) == QChar::Script_Han && !wanted.contains(character)) wanted << character;
    Entries entries;
    if (wanted.isEmpty()) return entries;
    const QByteArray text = unpackedCharacters();
    for (const char32_t character : std::as_const(wanted).mid(0, mostLookedUp)) {
        const Dictionary::Entry entry = characterIn(text, character);
        if (!entry.reading.isEmpty() || !entry.meaning.isEmpty()) entries << entry;
    }
    return entries;
}

// Places in the file of words are written in digits of 64.
qint64 numberIn(const QByteArray& digits) {
    static const QByteArray order = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    // The first digit weighs most: "Bk" is 1 * 64 + 36 = 100. An unknown digit counts as 0.
    qint64 number = 0;
    for (const char digit : digits)
        number = number * 64 + std::max<qint64>(0, order.indexOf(digit));
    return number;
}

// Without origins, sources and pronunciation, and with one line for each meaning.
QString readable(QString text) {
    // The brackets may be nested one level deep. A wrapped line is joined to the one before unless
    // a meaning such as "2. " or "(b) " begins there; the \s in the lookahead keeps the match from
    // giving back a space and so slipping past that test.
    static const QRegularExpression brackets(R"(\[(?:[^\[\]]|\[[^\[\]]*\])*\])"),
        pronunciation(R"(\\[^\\]*\\\s*(\([^)]*\))?)"), wrapped(R"(\s*\n\s*(?!\s|\d+\. |\([a-z]\) ))"),
        breaks(R"(\s*\n\s*)"), gaps(" {2,}");
    text.remove(brackets).remove(pronunciation).remove('{').remove('}');
    return text.replace(wrapped, " ").replace(breaks, "\n").replace(gaps, " ").replace(" ,", ",").trimmed();
}

// As it stands, then without the usual endings.
QStringList formsOf(const QString& word) {
    QStringList forms{word};
    // These are candidates, not all of them words: "studies" gives studies, studie, studi and
    // study, and wordsOf() takes the first that the index knows.
    for (const auto& [ending, instead] : {std::pair("'s", ""), {"s", ""}, {"es", ""}, {"ies", "y"},
                                          {"ed", ""}, {"ed", "e"}, {"ing", ""}, {"ing", "e"}, {"ly", ""}})
        if (word.endsWith(ending)) forms << word.chopped(qsizetype(strlen(ending))) + instead;
    return forms;
}

Entries wordsOf(const QString& term) {
    static const QRegularExpression latin("[A-Za-z]+(?:['’-][A-Za-z]+)*");
    QStringList wanted;
    for (const QRegularExpressionMatch& match : latin.globalMatch(term))
        wanted << match.captured().toLower().replace(u'’', '\'');
    wanted.removeDuplicates();
    QFile index(wordIndex);
    if (wanted.isEmpty() || !index.open(QFile::ReadOnly)) return {};

    std::map<QByteArray, QList<std::pair<qint64, qint64>>> places;
    // Every form is entered with an empty list first, so that one pass through the index serves
    // all words. A form may stand in several lines, and each adds a place.
    for (const QString& word : std::as_const(wanted).mid(0, mostLookedUp))
        for (const QString& form : formsOf(word))
            places[form.toUtf8()];
    while (!index.atEnd()) {
        const QList<QByteArray> line = index.readLine().trimmed().split('\t');
        const auto place = places.find(line[0].toLower());
        if (place != places.end() && line.size() >= 3)
            place->second << std::pair(numberIn(line[1]), numberIn(line[2]));
    }

    Entries entries;
    const gzFile file = gzopen(wordFile, "rb");
    for (const QString& word : std::as_const(wanted).mid(0, mostLookedUp)) {
        const QStringList forms = formsOf(word);
        const auto known =
            std::ranges::find_if(forms, [&](const QString& form) { return !places[form.toUtf8()].isEmpty(); });
        if (!file || known == forms.end()) continue;
        QStringList meanings;
        for (const auto& [offset, size] : places[known->toUtf8()]) {
            QByteArray text(size, 0);
            // Offsets count bytes of the unpacked text, as gzseek() does. A piece that can't be
            // read in full is left out.
            if (gzseek(file, long(offset), SEEK_SET) < 0 || gzread(file, text.data(), unsigned(size)) != size)
                continue;
            meanings << readable(QString::fromUtf8(text));
        }
        entries << Dictionary::Entry{.word = *known, .meaning = meanings.join('\n')};
    }
    if (file) gzclose(file);
    return entries;
}
}

bool Dictionary::isInstalled() { return QFile::exists(characterFile) || QFile::exists(wordFile); }

AsyncTask<QList<Dictionary::Entry>> Dictionary::lookUp(const QString& term) {
    // Characters come first and words after them, whatever their order in the term.
    return AsyncTask<Entries>::on(Queue::background(), [term] { return charactersOf(term) + wordsOf(term); })
        .onMainThread();
}
