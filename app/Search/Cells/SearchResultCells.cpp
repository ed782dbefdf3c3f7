/*
 * Puts search results other than books into their cells. The bar, channel and article cells call
 * their base class first, then ask the model for the record type they know and leave their own
 * views alone if it holds another. Bars and channels share cover, name and description, and the
 * two article cells share everything except the picture.
 */
#include "app/Search/Cells/SearchResultCells.h"

#include "app/ZQ50API/Search/SearchRecords.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(SearchChannelBarCell)
REGISTER_CLASS(SearchBarCell)
REGISTER_CLASS(SearchChannelCell)
REGISTER_CLASS(SearchArticleWithNoImageCell)
REGISTER_CLASS(SearchArticleWithImageCell)
REGISTER_CLASS(MoreRelateCell)

void SearchChannelBarCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // Generic over the record: bar and channel both have title and descriptions but name their
    // picture differently, which is why the picture is an argument.
    const auto show = [this](const auto& record, const QUrl& picture, const QString& placeholder) {
        coverImageView->setImageWithURL(picture.toString(), UIImage::imageNamed(placeholder));
        nameLabel->setText(record->title);
        descriptionLabel->setText(record->descriptions);
    };
    if (const auto bar = refIn<SearchBarList>(model)) show(bar, bar->barPic, "logo-bar");
    if (const auto channel = refIn<SearchChannelList>(model))
        show(channel, channel->channelPic, "logo-pd-150x150");
}

void SearchBarCell::setModel(const QVariant& model) {
    SearchChannelBarCell::setModel(model);
    const auto bar = refIn<SearchBarList>(model);
    if (!bar) return;
    // toULongLong yields 0 for text that is not a number, so a missing count is shown as 0 would
    // be.
    barMemberCount->setText(ZQ50Formater::stringFromRoundingNumber(bar->barMembers.toULongLong()));
    barOwner->setText(bar->barOwner.isEmpty() ? "吧主宝座空缺" : bar->barOwner);
}

void SearchChannelCell::setModel(const QVariant& model) {
    SearchChannelBarCell::setModel(model);
    const auto channel = refIn<SearchChannelList>(model);
    if (!channel) return;
    subscribeCount->setText(ZQ50Formater::stringFromRoundingNumber(channel->subscriptions.toULongLong()));
    channelOwner->setText(shownName(channel->channelNickName));
}

void SearchArticleWithNoImageCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto article = refIn<SearchDigestList>(model);
    if (!article) return;
    articleTitleLabel->setText(article->digestTitle);
    articleDescription->setText(article->descriptions);
    timeLabel->setText(
        ZQ50Formater::dateStringWithDate(QDateTime::fromSecsSinceEpoch(article->publishTime / 1000)));
    // No source gives an empty string, so the label loses the text of the cell's last article and
    // doesn't show a bare "来自".
    const QString source = article->sourceName.isEmpty() ? QString() : "来自" + article->sourceName;
    fromLabel->setAttributedText(ZQAttributedStringWithColor(source, "来自", QColor(153, 153, 153)));
}

void SearchArticleWithImageCell::setModel(const QVariant& model) {
    SearchArticleWithNoImageCell::setModel(model);
    // The record is looked up again, since the base class returns nothing and may have ended
    // early.
    if (const auto article = refIn<SearchDigestList>(model))
        articleImageView->setImageWithURL(article->digestPic.toString(),
                                          UIImage::imageNamed("logo-pic-244*244"));
}

void MoreRelateCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // A null model keeps the button's old title.
    if (!model.isNull()) moreRelateButton->setTitle(valueAtPath(model, "moreRelate").toString());
}

#include "moc_SearchResultCells.cpp"
