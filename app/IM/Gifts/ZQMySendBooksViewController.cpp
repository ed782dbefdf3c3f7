/*
 * Shows two book lists side by side in a scroll view twice as wide as the page, under a header
 * that speaks of the selected one. The list for segment 0 is built with the page, the other when
 * its segment is first selected. Each list signals when its total changes, and updateLabels then
 * rewrites the header from whichever segment is selected at that moment.
 */
#include "app/IM/Gifts/ZQMySendBooksViewController.h"

#include "app/Common/UserInfo.h"
#include "app/IM/Gifts/GiftGridViewController.h"
#include "app/ZQFramework/Category/UnknownNumber.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQMySendBooksViewController)

void ZQMySendBooksViewController::buildUI() {
    ZQViewController::buildUI();
    if (UIView* bar = navigationBarBackground()) bar->setBackgroundColor(GiftGridViewController::giftColor);
    const auto inColor = [](const QColor& color) {
        return QVariantMap{{NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(18))},
                           {NSForegroundColorAttributeName, color}};
    };
    segmentControl->titleTextAttributes = inColor(QColor(255, 173, 166));
    segmentControl->selectedTitleTextAttributes = inColor(Qt::white);
    segmentControl->segmentEdgeInset = makeInsets(0, 10, 0, 10);
    segmentControl->setSectionTitles({"收到的书", "送出的书"});

    // The picture is kept as Base64 text. When it decodes to nothing, the image view keeps what it
    // already shows.
    const QByteArray avatar = QByteArray::fromBase64(UserInfo::sharedInstance().headImgDataString.toLatin1());
    if (!avatar.isEmpty()) headImgView->setImage(UIImage::imageWithData(avatar));
    addList(0);
    updateLabels();
}

void ZQMySendBooksViewController::layoutUI() {
    const QSizeF size(view()->bounds().width(), view()->bounds().height() - headHeight->constant());
    contentScrollView->setContentSize({2 * size.width(), size.height()});
    // Segment 1 starts one page width to the right: at a width of 375 its x is 375. A list that
    // has not been made yet is skipped and gets its frame when addList calls layoutUI.
    for (const int segment : {0, 1})
        if (lists[segment]) lists[segment]->view()->setFrame({{segment * size.width(), 0}, size});
}

void ZQMySendBooksViewController::addList(int segment) {
    const auto list = make<ZQSentOrReceivedBooksViewController>();
    lists[segment] = list;
    list->viewType = segment == 0;
    connect(list.get(), &ZQSentOrReceivedBooksViewController::totalBooksCountChanged, this,
            [this] { updateLabels(); });
    embedChild(*this, list, *contentScrollView);
    // layoutUI sets the frames by hand, so automatic resizing is turned off to keep it from moving
    // them as well.
    list->view()->setAutoresizingMask({});
    layoutUI();
}

void ZQMySendBooksViewController::segmentSelectedChanged() {
    const int segment = segmentControl->selectedSegmentIndex();
    // The list has to exist before the scroll begins, or the page would slide to an empty half.
    if (!lists[segment]) addList(segment);
    contentScrollView->setContentOffset({segment * contentScrollView->bounds().width(), 0}, true);
    updateLabels();
}

void ZQMySendBooksViewController::updateLabels() {
    const int segment = segmentControl->selectedSegmentIndex();
    msgLabel->setText(
        QString("%1%2的书").arg(UserInfo::sharedInstance().nickName, segment ? "赠送" : "收到"));
    const auto total = lists[segment] ? lists[segment]->totalBooksCount() : std::nullopt;
    NSAttributedString count("共" + (total ? QString::number(*total) : unknownNumber) + "本");
    // The range leaves out one character at each end, so just the number is enlarged. For 12 books
    // the text is 共12本, 4 long, and the range starts at 1 and covers 2.
    count.addAttribute(NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(24)),
                       {1, count.length() - 2});
    countLabel->setAttributedText(count);
}

#include "moc_ZQMySendBooksViewController.cpp"
