/*
 * Works out a cover's address from the product id alone, without a request. The id's number picks
 * the host and two folders, and the pixel size picks a letter. The same book therefore keeps its
 * address as long as the list of hosts stays the same.
 */
#include "app/ZQFramework/Category/ZQBookCover.h"

#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "platform/ui/UIScreen.h"

namespace {
const QSizeF shelfCover(84, 120); // in points

QString host(int number) {
    const QStringList hosts = ZQNetworkConfigure::sharedConfigure().coverHosts();
    // The remainder is taken before std::abs, which could not negate the smallest int. Number
    // 1234567 with three hosts takes 7 % 3 = 1, the second one. Without hosts the name stays
    // empty.
    return hosts.isEmpty() ? QString() : hosts[std::abs(number % 10) % hosts.size()];
}
}

QString ZQBookCover::ebookCoverSizeStringWithImageSize(const QSizeF& size) {
    static const QMap<QString, QString> letters{{"210x300", "a"}, {"182x260", "b"}, {"168x240", "c"},
                                                {"126x180", "d"}, {"112x160", "e"}, {"98x140", "f"},
                                                {"84x120", "g"},  {"70x100", "h"},  {"280x400", "i"},
                                                {"252x360", "j"}, {"154x220", "k"}, {"140x200", "l"}};
    // Only exact sizes match, and others take "c". The shelf's 84 by 120 points give "g", "c" and
    // "j" at scales 1, 2 and 3.
    return letters.value(ImageURLFormatter::keyFromCGSize(size), "c");
}

QString ZQBookCover::ebookCoverURLStringWithProductID(const QString& productId, const QSizeF& size) {
    // An id that is no int counts as 0 here but still stands whole in the file name. 1234567 goes
    // to folders 37 and 25.
    const int number = productId.toInt();
    return QStringLiteral("http://%1/imgother10/%2/%3/%4_cover_%5_epub.jpg")
        .arg(host(number), QString::number(number % 99), QString::number(number % 37), productId,
             ebookCoverSizeStringWithImageSize(size));
}

QString ZQBookCover::ebookCoverURLStringForBookShelfWithProductID(const QString& productId) {
    return ebookCoverURLStringWithProductID(productId, shelfCover * UIScreen::mainScreen().scale());
}
