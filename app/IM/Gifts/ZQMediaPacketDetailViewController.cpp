/*
 * Shows the books of one gift packet, with a section for each group in the answer. loadData asks
 * for the packet, and updateViews fills the head of the page and keeps the groups, from which the
 * grid methods then read by section and row. Headers and footers depend on whether a group was
 * claimed. The methods that give their sizes ask the same questions as the one that makes the
 * views, so the two must be changed together.
 */
#include "app/IM/Gifts/ZQMediaPacketDetailViewController.h"

#include "app/Links/BookPages.h"
#include "app/Shared/Gifts/GiftViews.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQMediaPacketDetailViewController)

void ZQMediaPacketDetailViewController::buildData() {
    business = make<ZQBusiness>();
    GiftGridViewController::buildData();
    mayLoadSilently = true;
}

void ZQMediaPacketDetailViewController::buildUI() {
    GiftGridViewController::buildUI();
    collectionView->registerNib("ZQMediaPacketDetailFooter", "ZQMediaPacketDetailFooter");
    collectionView->registerClass<ZQCollectionReuseView>("ZQCollectionReuseView");
    // Comes after the registrations, because the answer reloads the grid and that asks for these
    // views.
    loadData({});
}

void ZQMediaPacketDetailViewController::loadData(const QVariant&) {
    showLoadingWhile(this, business->askForContent(ZQ50API::getMediaPacketDetail(mediaPacketId)))
        .then(this, [this](const Ref<ZQMediaPacketDetailRequest>& result) { updateViews(*result); });
}

void ZQMediaPacketDetailViewController::updateViews(const ZQMediaPacketDetailRequest& result) {
    headImgView->setImageWithURL(result.custImg, UIImage::imageNamed("ZQ_USER_DEFAULT"));
    tetxLabel->setText(QString("来自%1的赠书").arg(result.nickName));
    countLabel->setText(result.advice);
    groups = result.items;
    // A group without a receiver's id holds books nobody has taken. This is settled before the
    // reload, since footerText needs it.
    hasUnReceivedBooks =
        std::ranges::any_of(groups, [](const auto& group) { return group->custId.isEmpty(); });
    collectionView->reloadData();
}

int ZQMediaPacketDetailViewController::numberOfItemsInSection(UICollectionView*, int section) {
    return int(groups[section]->mediaList.size());
}

Ref<UICollectionViewCell> ZQMediaPacketDetailViewController::cellForItem(UICollectionView*,
                                                                         const NSIndexPath& path) {
    const ZQMediaPacketBook& book = *groups[path.section]->mediaList[path.row];
    // No choice is passed on, so these covers carry no check mark.
    return bookCell(book.title, book.coverPic);
}

QString ZQMediaPacketDetailViewController::footerText(int section) const {
    if (isUnclaimed(section))
        return "未被领取的图书，将退回主人的书架\r\n无法领取的图书，是被其他小伙伴抢跑了哟~";
    // Counts on the unclaimed group being a single one at the end. Of three groups with such a
    // one, 3 - 2 = 1 is the last receiver's section; without it, 3 - 1 = 2 is. If nobody has taken
    // a book, 1 - 2 = -1 matches no section.
    const bool isLastReceiver = section == groups.size() - (hasUnReceivedBooks ? 2 : 1);
    return isLastReceiver ? "可在“书架-赠送图书-我的赠书”查看记录" : QString();
}

Ref<UICollectionReusableView> ZQMediaPacketDetailViewController::viewForSupplementaryElement(
    UICollectionView*, UICollectionElementKind kind, const NSIndexPath& path) {
    const bool isHeader = kind == UICollectionElementKind::SectionHeader;
    // The header of an unclaimed section falls through with an empty text and gets the plain view
    // below, as a footer without words does.
    if (isHeader && !isUnclaimed(path.section)) {
        const auto header = collectionView->dequeueReusableSupplementaryView("ZQMediaPacketDetailHeader");
        static_cast<ZQMediaPacketDetailHeader&>(*header).show(*groups[path.section]);
        return header;
    }
    const QString text = isHeader ? QString() : footerText(path.section);
    if (text.isEmpty()) return collectionView->dequeueReusableSupplementaryView("ZQCollectionReuseView");
    const auto footer = collectionView->dequeueReusableSupplementaryView("ZQMediaPacketDetailFooter");
    static_cast<ZQMediaPacketDetailFooter&>(*footer).textLabel->setText(text);
    return footer;
}

QSizeF ZQMediaPacketDetailViewController::referenceSizeForHeader(UICollectionView* grid,
                                                                 UICollectionViewFlowLayout*, int section) {
    // Nobody is named above unclaimed books, so their header shrinks to a thin strip.
    return {grid->bounds().width(), isUnclaimed(section) ? 0.5 : 50};
}

QSizeF ZQMediaPacketDetailViewController::referenceSizeForFooter(UICollectionView* grid,
                                                                 UICollectionViewFlowLayout*, int section) {
    // Tests the same text that chooses the view: 42 for the footer with words, 8 for a plain gap.
    return {grid->bounds().width(), footerText(section).isEmpty() ? 8.0 : 42.0};
}

void ZQMediaPacketDetailViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    const ZQMediaPacketBook& book = *groups[path.section]->mediaList[path.row];
    openBookPage({.saleId = book.saleId, .mediaId = book.mediaId});
}

#include "moc_ZQMediaPacketDetailViewController.cpp"
