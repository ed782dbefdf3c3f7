/*
 * Rewrites the address of a cover so that it names an image fit for the view. The view's size
 * becomes a key such as "70x100", a table turns the key into a short code, and the code replaces
 * the part between underscores in the address. normalizeCoverURL() marks an address as a printed
 * book's or not, and formatBookCoverURL() relies on that mark to choose between the view's own
 * size and a square.
 */
#include "app/ZQFramework/Category/ImageURLFormatter.h"

#include "platform/core/Log.h"

#include <QRegularExpression>

namespace {
using Table = ImageURLFormatter::Table;

const Table& ebookSizes() {
    static const Table table{{"210x300", "aa"}, {"182x260", "bb"}, {"168x240", "cc"}, {"126x180", "dd"},
                             {"112x160", "ee"}, {"98x140", "ff"},  {"84x120", "gg"},  {"70x100", "hh"},
                             {"280x400", "ii"}, {"252x360", "jj"}, {"154x220", "kk"}, {"140x200", "ll"}};
    return table;
}

const Table& pbookSizes() {
    static const Table table{{"54x54", "x"},   {"70x70", "t"},   {"90x90", "p"},
                             {"100x100", "a"}, {"120x120", "f"}, {"150x150", "l"},
                             {"200x200", "b"}, {"350x350", "w"}, {"500x500", "e"}};
    return table;
}

// The merge loses nothing, as the keys of one table are all squares and the other has none.
const Table& allSizes() {
    static const Table table = [] {
        Table all = ebookSizes();
        all.insert(pbookSizes());
        return all;
    }();
    return table;
}

// From an e-book-shaped view to the side of the square that is asked for.
const Table& pbookSides() {
    // Each side needs its square among the keys of pbookSizes(), or no code is found for it.
    static const Table table{{"70x100", "100"},  {"84x120", "120"},  {"98x140", "150"},  {"112x160", "150"},
                             {"126x180", "200"}, {"140x200", "200"}, {"154x220", "200"}, {"168x240", "200"},
                             {"182x260", "200"}, {"210x300", "350"}, {"252x360", "350"}, {"280x400", "500"}};
    return table;
}
}

QString ImageURLFormatter::formatEBookCoverURL(const QString& address, const QSizeF& size) {
    return formatEBookCoverURL(address, size, ebookSizes());
}

QString ImageURLFormatter::formatPBookCoverURL(const QString& address, const QSizeF& size) {
    return formatEBookCoverURL(address, size, pbookSizes());
}

QString ImageURLFormatter::formatBookCoverURL(const QString& address, const QSizeF& size) {
    // An address without the mark comes back unchanged, whatever the size.
    if (!isCoverURL(address)) return address;
    return formatEBookCoverURL(address, isPbookCover(address) ? mapControlSizeToPBookSize(size) : size,
                               allSizes());
}

QString ImageURLFormatter::normalizeCoverURL(const QString& address, bool pbook) {
    // An address that has the mark keeps it, so a second call changes nothing, even with the other
    // value of pbook.
    if (address.isNull() || isCoverURL(address)) return address;
    return address + (address.contains('?') ? '&' : '?') + "pbookcover=" + (pbook ? '1' : '0');
}

bool ImageURLFormatter::isCoverURL(const QString& address) { return address.contains("pbookcover"); }
bool ImageURLFormatter::isPbookCover(const QString& address) { return address.contains("pbookcover=1"); }

QString ImageURLFormatter::formatEBookCoverURL(const QString& address, const QSizeF& size,
                                               const Table& mapper) {
    // Greedy: it reaches from the first underscore to the last, so "1_a_b_2.jpg" with the code
    // "ll" becomes "1_ll_2.jpg".
    static const QRegularExpression code("_.+_");
    const QString value = valueForSize(size, mapper);
    return value.isNull() ? address : QString(address).replace(code, '_' + value + '_');
}

// A screen has two pixels a point, so the doubled size comes first.
QString ImageURLFormatter::valueForSize(const QSizeF& size, const Table& mapper) {
    // A view of 70x100 thus gets the code of 140x200, "ll", and its own "hh" only if the larger
    // were not in the table.
    const QString doubled = mapper.value(keyFromCGSize(size * 2));
    if (!doubled.isNull()) return doubled;
    const QString key = keyFromCGSize(size);
    const bool isLaidOut = !size.isEmpty(); // until then the server's size will do
    if (isLaidOut && !mapper.contains(key))
        LogWarning("can not found %1 in %2", key, mapper.keys().join(' '));
    return mapper.value(key);
}

QString ImageURLFormatter::keyFromCGSize(const QSizeF& size) {
    // Fractions are cut off, not rounded: 70.9 counts as 70.
    return QStringLiteral("%1x%2").arg(int(size.width())).arg(int(size.height()));
}

QSizeF ImageURLFormatter::mapControlSizeToPBookSize(const QSizeF& size) {
    // A 70x100 view is doubled to 140x200 and gives a side of 200. A size that isn't in the table
    // gives 0 here and is returned as it was.
    const double side = valueForSize(size, pbookSides()).toDouble();
    return side > 0 ? QSizeF(side, side) : size;
}
