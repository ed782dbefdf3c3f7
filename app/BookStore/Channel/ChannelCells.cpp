/*
 * Fills three kinds of rows on a channel's page from their models. Each setModel first hands the
 * model to the base class, then casts it and returns if it is of another type, without touching
 * its own views. The header and the book list row show the values of that moment, so a later
 * change to their model needs the row to be updated; an article row goes on following its counts.
 */
#include "app/BookStore/Channel/ChannelCells.h"

#include "app/ZQ50API/Channel/ChannelRecords.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ChannelHeaderCell)
REGISTER_CLASS(ChannelBookListCell)
REGISTER_CLASS(ChannelArticleCell)

void ChannelHeaderCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto detail = refIn<ChannelDetailRequest>(model);
    if (!detail) return;
    followButton->setSelected(detail->isSub);
    // The qualified call picks UIView's own setter, whatever UIButton declares under that name.
    followButton->UIView::setBackgroundColor(detail->isSub ? Look::fill() : Look::accent());
}

void ChannelBookListCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto list = refIn<ChannelBookList>(model);
    if (!list) return;
    countLabel->setText(QString("%1本书").arg(list->books.size()));
    for (qsizetype index = 0; index < covers.size(); ++index) {
        // With three covers, covers[2] takes book 0 and covers[0] takes book 2. Past the end of a
        // shorter list value() gives null, and that cover is hidden.
        const auto book = list->books.value(covers.size() - 1 - index); // the first one lies in front
        covers[index]->setHidden(!book);
        if (book)
            covers[index]->setImageWithURL(book->mediaPic, UIImage::imageNamed("iPhone_BS_CoverDefault"));
    }
}

void ChannelArticleCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto article = refIn<ChannelArticle>(model);
    if (!article) return;
    setCollapsed(pictureView.get(), article->picture.isEmpty());
    pictureView->setImageWithURL(article->picture);
    setCollapsed(guideLabel.get(), !article->isGuide);
    const QString date =
        ZQ50Formater::dateStringWithDate(QDateTime::fromMSecsSinceEpoch(article->createDate));
    // A reused cell must let go of the earlier article, or its counts would still be written into
    // this row's label.
    following.cancel();
    following = article->deeds->follow(this, [this, date](const Deeds& deeds) {
        factsLabel->setText(QString("%1 · %2赞 · %3评论")
                                .arg(date, ZQ50Formater::stringFromRoundingNumber(deeds.praiseCount()),
                                     ZQ50Formater::stringFromRoundingNumber(deeds.commentCount())));
    });
}

#include "moc_ChannelCells.cpp"
