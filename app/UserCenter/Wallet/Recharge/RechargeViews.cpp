/*
 * Fills the views of the recharge page and colours parts of their texts. A cell keeps the product
 * id of its option from setModel until charge sends it through the command; the book views keep
 * nothing but what their labels and covers show.
 */
#include "app/UserCenter/Wallet/Recharge/RechargeViews.h"

#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/core/Tuple.h"
#include "platform/services/PhoneStore.h"

REGISTER_CLASS(RechargeCell)
REGISTER_CLASS(BookInfoView)
REGISTER_CLASS(BooksInfoView)

namespace {
void showCoverOf(const QVariant& book, UIImageView& view) {
    view.setImageWithURL(
        ImageURLFormatter::formatBookCoverURL(valueAtPath(book, "imageURL").toString(), {98, 140}),
        UIImage::imageNamed("iPhone_BS_CoverDefault"));
}
}

NSAttributedString withRedParts(const QString& text, const QList<std::pair<QString, QString>>& between) {
    NSAttributedString coloured(text);
    for (const auto& [front, tail] : between) {
        // In "600金铃铛+送50银铃铛" the pair of "" and "+" starts at 0 and reddens "600金铃铛"; without a
        // "+" the red runs to the end. A pair whose front isn't found is skipped before start and
        // end are used.
        const qsizetype found = text.indexOf(front), start = found + front.size();
        const qsizetype end = tail.isEmpty() ? -1 : text.indexOf(tail, start);
        if (found < 0) continue;
        coloured.addAttribute(NSForegroundColorAttributeName, QColor(255, 78, 78),
                              {start, (end < 0 ? text.size() : end) - start});
    }
    return coloured;
}

void RechargeCell::setModel(const ActivityInfos& option) {
    productId = option.relationProductId;
    const double yuan = option.depositMoney / 100.0;
    // The price is learned under the id that charge sends later; a depositMoney of 600 is 6 yuan.
    PhoneStore::learnPrice(productId, yuan);
    priceLabel->setText(ZQ50Formater::stringForPrice(yuan) + "元");
    QString info = QString("%1金铃铛").arg(option.depositReadPrice);
    if (option.depositGiftReadPrice > 0) info += QString("+送%1银铃铛").arg(option.depositGiftReadPrice);
    infoLabel->setAttributedText(withRedParts(info, {{"", "+"}}));
}

void RechargeCell::charge() {
    // Without a command a tap does nothing.
    if (command) command->execute(QVariant::fromValue(Tuple::of(productId)));
}

void BookInfoView::setModel(const QVariant& book, qint64 price) {
    showCoverOf(book, *coverView);
    titleLabel->setText(valueAtPath(book, "title").toString());
    authorLabel->setText(valueAtPath(book, "author").toString());
    priceLabel->setText(QString("%1铃铛").arg(price));
}

void BooksInfoView::setModel(const QVariantList& books) {
    // With three covers and five books, the first three are shown together with the dots; with two
    // books the third cover and the dots are hidden.
    for (qsizetype index = 0; index < coverViews.size(); index++) {
        coverViews[index]->setHidden(index >= books.size());
        if (index < books.size()) showCoverOf(books[index], *coverViews[index]);
    }
    dotLabel->setHidden(books.size() <= coverViews.size());
    totalLabel->setText(QString("共%1本").arg(books.size()));
}

#include "moc_RechargeViews.cpp"
