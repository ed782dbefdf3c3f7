/*
 * Fills the card and the strip of chosen books and turns touches on the handle into distances. The
 * card adds up days and prices from the list it is given, and the strip draws its cells from its
 * own copy of a PlanChoice. Neither changes the choice: a tap on a book's delete button travels
 * from the cell's block to the strip's bookDeleted signal, and the owner has to call show() with
 * the new choice. The handle does not move itself either, but only reports how far the finger
 * went.
 */
#include "app/ReadingPlan/Custom/CreatePlanViews.h"

#include "app/Common/UserInfo.h"
#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ReadingPlan/Custom/ReadPlanCustomLayout.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIEvent.h"

REGISTER_CLASS(CreatePlanPlanInfoView)
REGISTER_CLASS(CreatePlanSelectedBookCell)
REGISTER_CLASS(CreatePlanSelectedView)

void CreatePlanPlanInfoView::setTagName(const QString& tagName) {
    const UserInfo& user = UserInfo::sharedInstance();
    QString nickName = user.personalInfo ? user.personalInfo->nickNameAll : user.nickName;
    // size() counts UTF-16 units. A name of 8 stays whole, while one of 9 is cut at 7 and gets
    // three dots.
    if (nickName.size() > 8) nickName = cutToWholeCharacters(nickName, 7) + "...";
    planNameLabel->setText(nickName + "的" + tagName + "计划");
}

// Also undoes showRefusal(), since it writes the count again and brings the days back when there
// are books.
void CreatePlanPlanInfoView::setSelectItems(const TrainingList& items) {
    qint64 days = 0;
    double price = 0;
    for (const Ref<Trainings>& training : items) {
        days += training->totalFinishTime;
        price += double(training->trainingPrice);
    }
    trainCountLabel->setText(QString("(共%1本书)").arg(items.size()));
    planDaysLabel->setText(PlanPage::daysText(days));
    // Prices are summed in hundredths: 1250 is shown as 12.50, and a sum of 0 as the word for
    // free.
    planPriceLabel->setText("计划价：" + (price > 0 ? QString::number(price / 100, 'f', 2) : "免费"));
    for (const Ref<UILabel>& label : {planDaysLabel, planPriceLabel, trainCountLabel})
        label->setHidden(items.isEmpty());
}

void CreatePlanPlanInfoView::showRefusal(qsizetype books) {
    // A count above 0 names the books that are already in other plans; 0 means that the limit of
    // five books was the reason.
    trainCountLabel->setText(books ? QString("有%1本书已经加入到其他计划中，请重新选择!").arg(books)
                                   : "自定义计划书籍最多选择5本");
    planDaysLabel->setHidden(true); // it needs their room
}

void CreatePlanSelectedBookCell::setModel(const Trainings& training, bool isBookInvalid) {
    PlanPage::showCover(*coverImageView, training);
    maskView->setHidden(!isBookInvalid);
    deleteBtn->accessibilityLabel = "移除" + training.title;
}

void CreatePlanSelectedBookCell::layoutSubviews() {
    UICollectionViewCell::layoutSubviews();
    // The shadow's path is taken from the cover, which has to have its final size first.
    contentView()->layoutIfNeeded();
    setShadowPathWithEdge(coverImageView.get(), makeInsets(0, 0, 2, 2));
}

void CreatePlanSelectedBookCell::deleteTapped() {
    // Calls a copy, because telling may lead to a reload that replaces or clears the block while
    // it is still running.
    if (const Block tell = deleted) tell();
}

void CreatePlanSelectedView::awakeFromNib() {
    collectionView->registerNib("CreatePlanSelectedBookCell", "CreatePlanSelectedBookCell");
    collectionView->setDataSource(this);
    connect(collectionView.get(), &UIScrollView::contentOffsetChanged, this, [this] {
        // The width is 0 before the first layout and cannot be divided by. The result is cut to a
        // whole page: at a width of 300, offset 599 is page 1 and offset 600 is page 2.
        if (collectionView->width() > 0)
            pageControl->setCurrentPage(int(collectionView->contentOffset().x() / collectionView->width()));
    });
}

void CreatePlanSelectedView::show(const PlanChoice& choice) {
    selectItems = choice.selectedTrians;
    errorMediaIds = choice.errorMediaIds;
    const bool hasOnePage = selectItems.size() <= ReadPlanCustomLayout::visibleCount;
    alertLabel->setHidden(!selectItems.isEmpty());
    pageControl->setHidden(hasOnePage);
    collectionView->reloadData();
    // After a deletion the strip may still be scrolled to a second page that no longer exists.
    if (hasOnePage) collectionView->setContentOffset({0, 0});
}

Ref<UICollectionViewCell> CreatePlanSelectedView::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const Ref<Trainings> training = selectItems.at(path.row);
    const auto cell = collectionView->dequeueReusableCell("CreatePlanSelectedBookCell");
    auto& book = static_cast<CreatePlanSelectedBookCell&>(*cell);
    // The ids are kept as decimal strings, so the number has to be converted before the lookup.
    book.setModel(*training, errorMediaIds.contains(QString::number(training->mediaId)));
    // The block holds the training and not its row, since rows shift when a book goes. The
    // QPointer keeps it from calling a strip that is gone.
    book.deleted = [strip = QPointer(this), training] {
        if (strip) emit strip->bookDeleted(training);
    };
    return cell;
}

CreatePlanDragView::CreatePlanDragView(double width) : UIView(QRectF(0, 0, width, side)) {
    setClipsToBounds(true);
    imageView->setContentMode(Top);
    // The view spans the whole width with the picture in the middle: at a width of 320 it starts
    // at 130.
    imageView->setFrame({(width - side) / 2, 0, side, side});
    imageView->accessibilityLabel = "已选书籍";
    addSubview(imageView);
}

// Beside its picture the covers below it stay within reach.
bool CreatePlanDragView::pointInside(const QPointF& point, const UIEvent*) const {
    return imageView->frame().contains(point);
}

double CreatePlanDragView::heightOf(const UITouches& touches) const {
    // Measured in the superview because the handle moves along with the finger; in its own
    // coordinates the movement would be lost.
    return touches.first()->locationInView(superview()).y();
}

void CreatePlanDragView::touchesBegan(const UITouches& touches, const UIEvent&) {
    beginY = lastY = heightOf(touches);
}

void CreatePlanDragView::touchesMoved(const UITouches& touches, const UIEvent&) {
    const double y = heightOf(touches);
    // Sends the step since the last move, and exchange() stores the new height for the next one.
    // Heights 100, 110, 125 give steps of 10 and 15.
    emit viewDidDraging(y - std::exchange(lastY, y));
}

void CreatePlanDragView::touchesEnded(const UITouches& touches, const UIEvent&) {
    // Measured from the first touch and not from the last step: a touch that goes from 100 to 125
    // ends with 25.
    const double distance = heightOf(touches) - beginY;
    // Only the height counts, so a finger that slides sideways and ends at its starting height is
    // a tap as well.
    if (distance == 0) return emit imageViewDidTaped();
    emit viewDidEndDraging(distance);
}

#include "moc_CreatePlanViews.cpp"
