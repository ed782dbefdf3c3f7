/*
 * Draws a TrainingPagesBusiness as a grid of covers and turns taps into changes of the choice.
 * When the business publishes a page, showPages settles the footer and redraws; when a cover is
 * tapped, the subclass's toggle changes the choice and showChoice redraws. What is chosen and what
 * is barred is worked out afresh for each cell from isChosen and choice, so a reload is enough to
 * bring the grid up to date.
 */
#include "app/ReadingPlan/Custom/TrainingGridController.h"

#include "platform/core/Classes.h"
#include "platform/ui/components/LoadMoreFooter.h"

REGISTER_CLASS(ReadPlanCreatePlanTrainingCollectionViewCell)

namespace {
const QString trainingCellName = "ReadPlanCreatePlanTrainingCollectionViewCell";
}

void ReadPlanCreatePlanTrainingCollectionViewCell::setModel(const Ref<Trainings>& training) {
    model = training;
    // A book that is in another plan gets the mask in place of the select button, so the two are
    // never visible together.
    maskView->setHidden(!training->isInvalid);
    selectBtn->setHidden(training->isInvalid);
    selectBtn->setSelected(training->isSelected);
    bookNameLabel->setText(training->title);
    authorLabel->setText(training->authorName);
    priceLabel->setText(training->trainPriceStr());
    coverImageView->accessibilityLabel = "选择" + training->title;
    PlanPage::showPace(*planDaysLabel, *minutesLabel, *training);
    PlanPage::showCover(*coverImageView, *training);
}

void ReadPlanCreatePlanTrainingCollectionViewCell::layoutSubviews() {
    UICollectionViewCell::layoutSubviews();
    contentView()->layoutIfNeeded();
    setShadowPathWithEdge(coverImageView.get(), makeInsets(0, 0, 2, 2));
}

void ReadPlanCreatePlanTrainingCollectionViewCell::coverTapped() {
    // The block is copied first because it reloads the grid, which may give this cell a new tapped
    // while the old one is still running.
    if (const Block tell = tapped; tell && !model->isInvalid) tell();
}

void TrainingGridController::buildUI() {
    ZQViewController::buildUI();
    view()->setBackgroundColor(Qt::white);
    collectionView->registerNib(trainingCellName, trainingCellName);
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    // business must already be set by buildData.
    connect(business.get(), &ZQBusiness::modelChanged, this, &TrainingGridController::showPages);
}

// Keeps a footer in the grid exactly as long as there is more to load: it is removed after the
// last page and made anew when a later search has more.
void TrainingGridController::showPages() {
    endLoadingMore();
    LoadMoreFooter* footer = LoadMoreFooter::of(collectionView.get());
    if (footer && !pages().hasMoreData) footer->removeFromSuperview();
    if (!footer && pages().hasMoreData) {
        // The footer's block holds the page weakly, so a footer that outlives the page does
        // nothing.
        const auto more = make<LoadMoreFooter>([page = QPointer(this)] {
            if (page) page->loadData({});
        });
        more->setFont(UIFont::fontWithName("FZLTHK--GBK1-0", 14));
        collectionView->addSubview(more);
    }
    showChoice();
}

// Also for subclasses, because a failed page doesn't change the model and so doesn't reach
// showPages. Without a footer there is nothing to end.
void TrainingGridController::endLoadingMore(bool hasFailed) {
    LoadMoreFooter* footer = LoadMoreFooter::of(collectionView.get());
    if (!footer) return;
    footer->setFailed(hasFailed);
    footer->endRefreshing();
}

void TrainingGridController::showChoice() { collectionView->reloadData(); }

Ref<UICollectionViewCell> TrainingGridController::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const Ref<Trainings> training = pages().resultArr.at(path.row);
    // Both flags are written into the shared Trainings just before setModel reads them; values
    // left from an earlier drawing don't matter.
    training->isSelected = isChosen(*training);
    training->isInvalid = choice->isInvalid(*training);
    const auto cell = collectionView->dequeueReusableCell(trainingCellName);
    auto& book = static_cast<ReadPlanCreatePlanTrainingCollectionViewCell&>(*cell);
    book.setModel(training);
    // Cells are reused, so the block holds the training itself and not its row, which may mean
    // another book after a new search.
    book.tapped = [page = QPointer(this), training] {
        if (!page) return;
        // A book in another plan is refused before toggle, so subclasses needn't check for it. The
        // redraw follows in both cases.
        if (!page->choice->refuseWhenInOtherPlan(*training)) page->toggle(training);
        page->showChoice();
    };
    return cell;
}

double TrainingGridController::minimumInteritemSpacingForSection(UICollectionView*,
                                                                 UICollectionViewFlowLayout* layout, int) {
    // Spreads the leftover width over the two gaps between three columns. With a width of 375,
    // insets of 15 and items 98 wide it is (375 - 30 - 294) / 2 = 25.5.
    const UIEdgeInsets& inset = layout->sectionInset();
    return (collectionView->width() - inset.left() - inset.right() - 3 * layout->itemSize().width()) / 2;
}

#include "moc_TrainingGridController.cpp"
