/*
 * Pictures the book pages in their different states: e-books by the way they can be had, paper
 * books with and without stock, very long texts, and the catalogue. Stops open pages through
 * openBook and change the seller's rows beforehand where a state does not occur by itself. Names
 * keep the pictures of a stop apart.
 */
#include "tests/app/support/Tour.h"

#include "tests/app/BookDetail/BookPage.h"

TOUR_STOP(BookDetailController) {
    signInAs(lin);
    openBook(*this, Books::journeyWest);
    draw();
    see("书吧");
    drag(QPointF(187, 560), {0, -420});
    draw("middle");
    scrollToEnd();
    draw("end");
    for (const auto& [name, id] : {std::pair{"loan", Books::waterMargin},
                                   {"sale", qint64(1900000016)},
                                   {"vip", standin::bookTitled(seller.world(), "海底两万里")},
                                   {"owned", Books::redChamber},
                                   {"serial", Books::heroes},
                                   {"comic", Books::havocInHeaven}}) {
        // The page before is left first, so pages do not pile up. The last one, the comic, stays
        // open and lends its cover to the picture after the loop.
        goBack();
        openBook(*this, id);
        draw(name);
    }
    tap("封面");
    draw("cover");
}

TOUR_STOP(BookDetailWithLongNames) {
    // There is no WHERE, so every book gets the long texts and the three pages below can be
    // compared.
    seller.world().run("UPDATE books SET title = ?, author = ?, descs = ?, lastChapterName = ?",
                       {"新刊大宋宣和遗事与诸家评点水浒英雄全传合刻本", "弗朗索瓦丝·德·拉罗什富科与诸位译者",
                        QString("说来话长，且听下回分解。").repeated(20),
                        "第一千二百五十回 八方豪杰齐聚聚义厅共饮重阳酒"});
    for (const qint64 id : {qint64(1900000016), Books::heroes, Books::paperRedChamber}) {
        openBook(*this, id);
        draw(QString::number(id));
        goBack();
    }
    // This comes after those pictures because it takes all books off sale, which would change
    // their buttons.
    seller.world().run("UPDATE books SET shelfStatus = 0");
    openBook(*this, Books::journeyWest);
    draw("offSale");
}

TOUR_STOP(PaperBookDetail) {
    signInAs(lin);
    openBook(*this, Books::paperRedChamber);
    tap("送至");
    draw("regions");
    for (const char* region : {"浙江", "杭州市", "西湖区"})
        tap(region);
    tap(the("加入购物车").at(0));
    pass(4);
    draw();
    // The cart was just given a copy, so another 1 may stand on the page; the one beside 数量
    // belongs to the stepper.
    tap(the("1").near("数量"));
    draw("count");
    tap("取消");
    tap("试读");
    draw("extract");
    goBack();
    tap("目录");
    draw("catalog");
    // The first step back leaves the catalogue, the second the book.
    goBack();
    goBack();
    openBook(*this, Books::paperJourneyWest);
    draw("soldOut");
}

TOUR_STOP(BookCatalogController) {
    openBook(*this, Books::heroes);
    tap("目录（250章）");
    draw();
    tap("选择章节");
    draw("ranges");
}
