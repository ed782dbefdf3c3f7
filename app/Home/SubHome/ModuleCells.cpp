/*
 * Fills the rows of the sub-home from their models and reports taps on the items inside them. A
 * cell that shows several items keeps their list, so that an index from a banner, a strip or a
 * half of a row can be turned back into the item, which goes to the page through notifyEvent().
 * Strips act as data source and delegate of their own collection view, so the list must be
 * replaced before the view is reloaded.
 */
#include "app/Home/SubHome/ModuleCells.h"

#include "app/Home/SubHome/BarCollectionCell.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(BannerCell)
REGISTER_CLASS(SectionTitleCell)
REGISTER_CLASS(ChannelCollectionCell)
REGISTER_CLASS(ChannelCell)
REGISTER_CLASS(BarCell)
REGISTER_CLASS(ActiveTagCell)
REGISTER_CLASS(MoreCell)
REGISTER_CLASS(ReadActivtiyInDiscoverCell)

namespace {
// Picks the colour by a word within the title, as the server may name a section freely: "精选书评"
// contains "书评" and gets that entry's colour. The first match in table order wins, and a title
// with none of the words takes the first colour.
QColor colorOfSection(const QString& title) {
    static const std::pair<QString, QColor> colors[] = {{"书单", {80, 177, 239}},
                                                        {"频道", {247, 148, 6}},
                                                        {"广场", {123, 172, 6}},
                                                        {"书评", {239, 134, 70}},
                                                        {"活动", {255, 96, 96}}};
    for (const auto& [word, color] : colors)
        if (title.contains(word)) return color;
    return colors[0].second;
}

// Lays a gradient under the view's content, from clear to half-transparent black in six stops: 0,
// 0.1, 0.2, 0.3, 0.4 and 0.5.
void shadeDownwards(UIView& view) {
    QList<QColor> stops;
    for (int tenths = 0; tenths <= 5; ++tenths)
        stops << QColor::fromRgbF(0, 0, 0, tenths / 10.f);
    const auto shade = make<CAGradientLayer>();
    shade->setColors(stops);
    shade->setFrame(view.bounds());
    // Index 0 puts the shade beneath the other sublayers, so that it doesn't darken the text.
    view.layer()->insertSublayer(shade, 0);
    // The layer doesn't follow the view's size by itself. It is captured as a plain pointer, since
    // a Ref would let the connection keep it alive; as the context object it ends the connection
    // when it goes.
    QObject::connect(&view, &UIView::geometryChanged, shade.get(),
                     [&view, layer = shade.get()] { layer->setFrame(view.bounds()); });
}
}

void BannerCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    // The index counts the pictures, which match banners one to one because setModel() adds
    // exactly one for each banner, even if its address is empty.
    connect(bannerView.get(), &BannerView::itemSelected, this,
            [this](int index) { notifyEvent(SubHomeEvent::BannerPicture, bannerView, banners[index]); });
}

void BannerCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // A template layout cell stops here, before it takes the banners or asks for pictures.
    if (isTemplateLayoutCell) return;
    banners = model.value<QList<Ref<Banner>>>();
    QStringList pictures;
    for (const auto& banner : std::as_const(banners))
        pictures << banner->coverPic;
    bannerView->setImageURLs(pictures);
}

void SectionTitleCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto header = refIn<SectionHeaderModel>(model);
    if (!header) return;
    titleImageView->setImage(UIImage::imageNamed(header->headerImageName));
    titleLabel->setText(header->headerTitle);
    // The colour follows the title and not the image, so a section renamed by the server can
    // change colour.
    titleLabel->setTextColor(colorOfSection(header->headerTitle));
}

void StripCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
}

// The channel must carry its userBaseInfo, which is read without a check. The short nickname is
// preferred and nickNameAll stands in when it is empty.
void ChannelCollectionCell::setModel(const ChannelList& channel) {
    const UserBaseInfo& owner = *channel.userBaseInfo;
    const QString caption = "订阅数：";
    imageView->setImageWithURL(channel.icon, UIImage::imageNamed("logo-pic-244*244"));
    // The spaces pad the text within its label; an empty title stays empty, so that no blank strip
    // is shown.
    channelBriefLabel->setText(channel.title.isEmpty() ? QString() : ' ' + channel.title + ' ');
    channelOwnerLabel->setText(shownName(owner.nickName.isEmpty() ? owner.nickNameAll : owner.nickName));
    subscribeCountLabel->setAttributedText(
        ZQAttributedStringWithColor(caption + QString::number(channel.subNumber), caption, Look::tertiary()));
    // The badge is collapsed for anyone who is not a channel owner, and set on every call because
    // cards are reused.
    setCollapsed(vImage.get(), !isChannelOwner(owner.channelOwner));
}

void ChannelCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    if (isTemplateLayoutCell) return;
    channels = model.value<QList<Ref<ChannelList>>>();
    collectionView->reloadData();
}

// The row is an index into channels, whose size is what numberOfItemsInSection() reports.
Ref<UICollectionViewCell> ChannelCell::cellForItem(UICollectionView* strip, const NSIndexPath& path) {
    const auto card = strip->dequeueReusableCell("ChannelCollectionCell");
    static_cast<ChannelCollectionCell&>(*card).setModel(*channels[path.row]);
    return card;
}

void ChannelCell::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    notifyEvent(SubHomeEvent::Channel, collectionView, channels[path.row]);
}

void BarCell::awakeFromNib() {
    // The base connects the strip to this cell; the nib registered next is what cellForItem()
    // dequeues by the same name.
    StripCell::awakeFromNib();
    collectionView->registerNib("BarCollectionCell", "BarCollectionCell");
    shadeDownwards(*labelSuperView);
    // The tap reads bars when it happens, not when it is connected, so one subscription serves
    // every model the cell gets.
    tapGestureSignal(barBigImageView.get()).subscribe(this, [this](auto) {
        if (!bars.isEmpty()) notifyEvent(SubHomeEvent::Bar, barBigImageView, bars.first());
    });
}

void BarCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    if (isTemplateLayoutCell) return;
    bars = model.value<QList<Ref<BarContentModel>>>();
    // With no bars, a blank record clears the large title and leaves the placeholder picture.
    const auto first = bars.value(0, make<BarContentModel>());
    bigBarTitlLabel->setText(first->barName.isEmpty() ? QString() : first->barName + ' ');
    barBigImageView->setImageWithURL(first->barImgUrl, UIImage::imageNamed("logo-pd-750x500"));
    collectionView->reloadData();
}

Ref<UICollectionViewCell> BarCell::cellForItem(UICollectionView* strip, const NSIndexPath& path) {
    const auto card = strip->dequeueReusableCell("BarCollectionCell");
    // The first bar is the large picture, so the strip is shifted by one: with 4 bars it has rows
    // 0 to 2, which show bars 1 to 3. didSelectItem() must use the same shift.
    static_cast<BarCollectionCell&>(*card).setModel(bars[path.row + 1]);
    return card;
}

void BarCell::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    notifyEvent(SubHomeEvent::Bar, collectionView, bars[path.row + 1]);
}

// Takes one or two tags. With one, the right half loses its texts and turns transparent, but keeps
// its place, so the left half doesn't widen.
void ActiveTagCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    tags = model.value<QList<Ref<TaglinkList>>>();
    if (tags.isEmpty()) return;
    // value(1) yields a null Ref when there is no second tag, where an index would be out of
    // range.
    const auto left = tags.first(), right = tags.value(1);
    titleLabel1->setText(left->title);
    contentLabel1->setText(left->descs);
    titleLabel2->setText(right ? right->title : QString());
    contentLabel2->setText(right ? right->descs : QString());
    rightSuperView->setBackgroundColor(right ? Look::surface() : QColor(Qt::transparent));
    topConstraint->setConstant(left->isFirstCell ? 10 : 8);
}

void ActiveTagCell::tagTapped(int position, const Ref<UIView>& half) {
    // Ignores a tap on the empty right half, where position 1 is not below a size of 1.
    if (position < tags.size()) notifyEvent(SubHomeEvent::Tag, half, tags[position]);
}

void MoreCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // Other models leave the label alone; the footer's target is read by the page when the row is
    // selected.
    if (const auto footer = refIn<SectionFooterModel>(model)) moreLabel->setText(footer->footerTitle);
}

void ReadActivtiyInDiscoverCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    if (const auto post = refIn<BarPostListModel>(model))
        activityDisplayView->setActivityModel(post->planActivityInfo);
}

#include "moc_ModuleCells.cpp"
