/*
 * Tells the phone which poster to show at launch and which book it leads to, paints that poster,
 * and logs activations. The advert row holds no image, just an address under /adverts/ that ends
 * in the book's id. The path handler reads the id back and paints the poster from the title and
 * author the book has at that time.
 */
#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/pictures/Pictures.h"
#include "standin/pictures/Scene.h"

#include <QPainter>

namespace standin {
// The newest row is the launch advert, and its id the version.
STANDIN_TABLE(adverts, "id INTEGER PRIMARY KEY, picture TEXT, bookId INTEGER, endTime INTEGER")
STANDIN_TABLE(activations, "id INTEGER PRIMARY KEY, service TEXT, device TEXT, created INTEGER")

STANDIN_SEED(adverts, books) {
    world.insert("adverts", {{"id", 1},
                             {"picture", served(QString("/adverts/%1").arg(Books::journeyWest))},
                             {"bookId", Books::journeyWest},
                             {"endTime", world.inDays(1)}});
}

STANDIN_ACTION(getDeviceStartPageInfo) {
    const Row advert = world.row("SELECT * FROM adverts ORDER BY id DESC");
    if (!advert) refuse(Status::NotFound, "没有启动页");
    const Row book = world.get("books", advert.number("bookId"));
    // The id goes in twice: a book 42 of mediaType 1 gives "1,42,42".
    return {{"newImageVersion", advert["id"]},
            {"imagePath", advert["picture"]},
            {"endTime", advert["endTime"]},
            {"gotoTitle", book["title"]},
            {"gotoProductId", QString("%1,%2,%2").arg(book.text("mediaType"), book.text("id"))}};
}

// A poster for the book of that id.
STANDIN_PATH(advert, "/adverts/") {
    // Just the book is looked up, so a poster can be had for a book that no advert row names.
    const Row book = world.get("books", call.rest.toLongLong());
    const Scene scene("dawn sunset ridges pagoda birds");
    QImage poster(750, 1334, QImage::Format_RGB32);
    QPainter painter(&poster);
    scene.paint(painter, poster.rect());
    QLinearGradient shade(0, 0, 0, 140); // for the white signs of the phone's status bar
    // The black fades from alpha 110 to nothing at 140, where the filled strip ends, so no edge
    // shows across the sky.
    shade.setStops({{0, QColor(0, 0, 0, 110)}, {1, QColor(0, 0, 0, 0)}});
    painter.fillRect(0, 0, poster.width(), 140, shade);
    painter.setPen(scene.colour("ink"));
    // Centres a line of text in a box twice as high as its letters. The title, size 120 from 230,
    // fills 230 to 470 with its middle at 350, and the author's box starts right below it.
    const auto write = [&](const QString& text, const QString& family, int size, int top) {
        QFont font(family);
        font.setPixelSize(size);
        painter.setFont(font);
        painter.drawText(QRect(0, top, poster.width(), 2 * size), Qt::AlignCenter, text);
    };
    write("今 日 荐 读", "Noto Sans CJK SC", 30, 190);
    write(book.text("title"), "Noto Serif CJK SC", 120, 230);
    write(book.text("author") + " 著 · 轻触开始阅读", "Noto Sans CJK SC", 30, 470);
    return answerWithImage(poster);
}

STANDIN_ACTION(gdtActive) {
    // Both kinds of report share the table and are told apart by service; device takes the
    // identifier that the call brings. A repeated report adds another row.
    world.insert("activations", {{"service", "gdt"}, {"device", call.text("muid")}});
    return {};
}

STANDIN_ACTION(storeIdfa) {
    world.insert("activations", {{"service", "shikee"}, {"device", call.text("idfa")}});
    return {};
}
}
