/*
 * Adds a box for following a serial to the ending page. The state is kept in the book's isFollow,
 * and setIsFollow brings the box and the listeners of followChanged into line with it. A logged-in
 * reader's state is asked for on opening. A tap changes the book at once and tells the service
 * afterwards.
 */
#include "app/Reader/Ending/ZQNovelEndingPageView.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQ50API/FollowBooks.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Route/LoginPage.h"

ZQNovelEndingPageView::ZQNovelEndingPageView(const QRectF& frame, const Ref<ZQEBook>& book)
    : ZQEndingPageView(frame, book) {
    if (book->holding().right == Holding::Chapters) addCheckBox();
    getBookSubscription();
}

void ZQNovelEndingPageView::addCheckBox() {
    titleLabel->setText("最新章节已经看完了");
    subTitleLabel->setHidden(true);
    checkBox = make<ZQCheckBox>();
    checkBox->setText("追更图书！");
    checkBox->addTarget(this, &ZQNovelEndingPageView::checkBoxValueChanged, UIControl::TouchUpInside);
    farewell->addSubview(checkBox);
    // The box takes the place of the hidden subtitle, whose centre still serves as the anchor.
    NSLayoutConstraint::activate({checkBox->centerXAnchor() == subTitleLabel->centerXAnchor(),
                                  checkBox->centerYAnchor() == subTitleLabel->centerYAnchor(),
                                  checkBox->widthAnchor() == 100, checkBox->heightAnchor() == 20});
    updateFollowState();
}

void ZQNovelEndingPageView::setIsNightMode(bool isNightMode) {
    // The base goes first, as the box copies the subtitle's new colour.
    ZQEndingPageView::setIsNightMode(isNightMode);
    if (!checkBox) return;
    checkBox->checkedTextColor = checkBox->uncheckedTextColor = subTitleLabel->textColor();
    checkBox->setNeedsLayout();
}

void ZQNovelEndingPageView::getBookSubscription() {
    if (!UserInfo::isUserLogin()) return;
    ZQ50API::getCustomerSubscriped(readBook->bookId).then(this, [this](const auto& answer) {
        setIsFollow(answer->isFollowed());
    });
}

void ZQNovelEndingPageView::updateFollowState() {
    if (checkBox) checkBox->setChecked(readBook->isFollow);
}

void ZQNovelEndingPageView::setIsFollow(bool isFollowed) {
    readBook->isFollow = isFollowed;
    updateFollowState();
    emit followChanged(isFollowed);
}

void ZQNovelEndingPageView::checkBoxValueChanged() {
    if (!UserInfo::isUserLogin()) {
        updateFollowState(); // the box has ticked itself
        return openLoginPage();
    }
    // Taken from the book, not from the box.
    const bool follows = !readBook->isFollow;
    setIsFollow(follows);
    if (follows && readBook->_id <= 0) ZQShelfInterface::addNovelBookToBookShelf(*readBook);
    // If the update fails, a tap that had turned false into true is turned back to false. The
    // handler keeps the book itself and only watches the page, so the book is put right even after
    // the page has gone.
    disableWhile(checkBox, ZQ50API::updateFollowedBooks(readBook->bookId, follows))
        .continueWithError(nullptr, [self = QPointer(this), book = readBook, follows](const auto&) {
            book->isFollow = !follows;
            if (self) self->setIsFollow(!follows);
        });
}

#include "moc_ZQNovelEndingPageView.cpp"
