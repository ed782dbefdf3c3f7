/*
 * Fills a card's cell with title, authors, summary, pictures and counts. setModel does the work
 * each time the cell is given a card, and the subscription then keeps the praise button and the
 * three counts up to date. One class serves the different card layouts, which differ in the number
 * of image views.
 */
#include "app/Discover/Columns/DiscoverChapterListItemCell.h"

#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(DiscoverChapterListItemCell)

Ref<DiscoverChapterListItemModel> DiscoverChapterListItemCell::card() const {
    return refIn<DiscoverChapterListItemModel>(model());
}

void DiscoverChapterListItemCell::setModel(const QVariant& model) {
    // Comes first, because card() reads the model that it stores.
    ZQ50TableViewCell::setModel(model);
    selectionStyle = SelectionGray;
    const auto shown = card();
    if (!shown) return;
    chapterTitle->setText(shown->chapterTitle);
    // Black is set outright, since a cell used again may still be grey from a card that was read.
    shown->bRead ? setReaded() : chapterTitle->setTextColor(Qt::black);
    QString authors = "文/";
    // At most three authors are named: of four, the last is left out.
    for (const Ref<AuthorList>& author : shown->chapterAuthors.mid(0, 3))
        authors += " " + shownName(author->name);
    chapterAuthor->setText(authors);
    chapterSummary->setText(shown->chapterSummary);

    // Ends the subscription to the former card, whose counts would otherwise still be written into
    // this cell.
    following.cancel();
    following = shown->deeds->follow(this, [this](const Deeds& deeds) {
        praiseButton->setImage(UIImage::imageNamed(deeds.isPraise() ? "faxian_like_pink" : "faxian_like"));
        praiseButton->setTitle(QString::number(deeds.praiseCount()));
        commentButton->setTitle(QString::number(deeds.commentCount()));
        scanButton->setTitle(QString::number(deeds.readCount()));
    });
    // A template cell skips the pictures, so none are loaded for it.
    if (!isTemplateLayoutCell) showPictures(*shown);
}

void DiscoverChapterListItemCell::showPictures(const DiscoverChapterListItemModel& card) {
    const QStringList addresses =
        card.cardType == CardType::ThreePictures
            ? QStringList{card.smallPic1Path, card.smallPic2Path, card.smallPic3Path}
            : QStringList{card.pic1Path};
    const UIImage placeholder = UIImage::imageNamed(
        card.cardType == CardType::LargePicture ? "qiangxiandu750*500" : "qingxiandu244*244");
    // The views set the count, not the addresses; value() also copes with an index past the end of
    // the list.
    for (int index = 0; index < chapterImageViews.size(); ++index)
        chapterImageViews[index]->setImageWithURL(addresses.value(index), placeholder);
}

void DiscoverChapterListItemCell::celebratePraise() {
    praiseButton->generateBubbleWithImage(UIImage::imageNamed("faxian_like_pink"));
}

void DiscoverChapterListItemCell::setReaded() { chapterTitle->setTextColor(QColor::fromRgbF(0.4, 0.4, 0.4)); }

#include "moc_DiscoverChapterListItemCell.cpp"
