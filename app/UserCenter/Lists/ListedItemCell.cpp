/*
 * Fills the parts that rows of collected and published things have in common. Subclasses call the
 * show methods with the values of their item, and showBodyOfPost chains those that a post needs.
 * Rows are reused, so visibility is set both ways on each call and not just switched off. Taps
 * leave the cell as events, and the star is wired here for the layouts that have one.
 */
#include "app/UserCenter/Lists/ListedItemCell.h"

#include "app/Shared/Votes/VoteStatus.h"
#include "app/ZQ50UI/Widgets/SmallWidgets.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/ui/components/Collapsible.h"

void ListedItemCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    if (storeUpImageView) sendOnTap(storeUpImageView.get(), Star);
}

void ListedItemCell::sendOnTap(UIView* view, Event event) {
    // The tapped view goes along with the event, so the receiver can tell what was touched.
    tapGestureSignal(view).subscribe(this, [=, this](auto) { notifyEvent(event, Ref(view)); });
}

void ListedItemCell::showTexts(const QString& title, const QString& content) {
    for (const auto& [label, text] : {std::pair(lblTitle, title), std::pair(lblContent, content)}) {
        if (!label) continue;
        label->setText(text);
        // An empty text gives up its label's space, and the next item with a text opens it again.
        setCollapsed(label.get(), text.isEmpty());
    }
}

void ListedItemCell::showPictures(const QStringList& addresses) {
    // A cell that serves only to measure the layout needs no pictures, so none are requested for
    // it.
    if (isTemplateLayoutCell) return;
    for (qsizetype index = 0; index < imageViewList.size(); index++) {
        // value() yields an empty string past the end, so a short list is no error: with three
        // views and one address, the last two are hidden.
        imageViewList[index]->setHidden(imageViewList.size() > 1 && addresses.value(index).isEmpty());
        imageViewList[index]->setImageWithURL(addresses.value(index),
                                              UIImage::imageNamed("logo-pic-244*244"));
    }
}

void ListedItemCell::showSmallPictures(const QStringList& addresses) {
    if (isTemplateLayoutCell) return;
    for (qsizetype index = 0; index < imageViewList.size(); index++) {
        imageViewList[index]->setHidden(imageViewList.size() > 1 && addresses.value(index).isEmpty());
        setSmallImageWithURL(imageViewList[index].get(), addresses.value(index));
    }
}

void ListedItemCell::showVote(const Ref<VoteItemListInfo>& vote) {
    if (wordOptionView) {
        wordOptionView->setHidden(!vote);
        // A null vote is handed on as well, so the view is not left with the vote of the item that
        // this row showed before.
        wordOptionView->setWordOptionListInfo(vote);
    }
    if (imageOptionView) {
        imageOptionView->setHidden(!vote);
        imageOptionView->setImageOptionListInfo(vote);
    }
}

void ListedItemCell::showVoteStatus(qint64 optionCount, qint64 deadline) {
    if (lblVoteStatus) lblVoteStatus->setAttributedText(totalOptionLabelTextAttibute(optionCount, deadline));
}

void ListedItemCell::showActivity(const Ref<Activitylist>& activity) {
    if (!activityView) return;
    // This writes to the model itself, not to a copy, and has to come before the view is given the
    // model.
    if (activity) activity->leftRightMargin = 10; // the picture keeps to the edges of the books below it
    activityView->setHidden(!activity);
    activityView->setActivityModel(activity);
}

void ListedItemCell::showSource(const QString& name, const QString& icon, const QString& placeholder,
                                quint64 date) {
    // The texts are left out of a measuring cell too, so the row's height must not depend on them.
    if (isTemplateLayoutCell) return;
    // There is no test for fromView, unlike for the outlets above: each layout whose class calls
    // this must have one.
    fromView->lblFrom->setText(name);
    fromView->imgFromIcon->setImageWithURL(icon, UIImage::imageNamed(placeholder));
    fromView->lblDate->setText(listedDateText(date));
}

#include "moc_ListedItemCell.cpp"
