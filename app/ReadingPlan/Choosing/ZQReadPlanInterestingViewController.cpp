/*
 * Shows the interests as a grid of coloured buttons and lets the user pick one before going on to
 * its plans. buildData makes the page the grid's data source and delegate, and loadData asks
 * interestingBusiness for the tags. The pick is held as a row number in selectedItemIndex; after
 * that field's initial value it is changed through choose(), which also sets the next button and
 * redraws the grid, so the three stay in step. nextStep() turns the number back into a tag and
 * hands its id and name, with fromType, to the page of plans.
 */
#include "app/ReadingPlan/Choosing/ZQReadPlanInterestingViewController.h"

#include "app/ReadingPlan/Choosing/ZQReadPlanRecommendViewController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIColor.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(ReadPlanInterestingCollectionViewCell)
REGISTER_CLASS(ZQReadPlanInterestingViewController)

void ReadPlanInterestingCollectionViewCell::setModel(const ReadingPlanTags& tag) {
    static const QColor colors[] = {{255, 96, 96}, {59, 118, 229}, {60, 173, 109}};
    // The colours shift by one after each run of three items: rows 0, 1, 2 take colours 0, 1, 2,
    // rows 3, 4, 5 take 1, 2, 0, and rows 6, 7, 8 take 2, 0, 1. With three items to a line,
    // neighbours beside or below each other then differ.
    const QColor& color = colors[(tag.rowIndex % 3 + tag.rowIndex / 3) % 3];
    itemBtn->setTitle(tag.tagName);
    itemBtn->setTitleColor(color);
    itemBtn->setBorderColor(UIColor::withAlpha(color, 0.4));
    itemBtn->setBackgroundColor(color, UIControl::Selected);
}

void ZQReadPlanInterestingViewController::buildData() {
    business = interestingBusiness;
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    // A row number means nothing once the tags have changed, so the pick is dropped; choose() also
    // reloads the grid with the new tags.
    connect(business.get(), &ZQBusiness::modelChanged, this, [this] { choose(none); });
}

void ZQReadPlanInterestingViewController::buildUI() {
    ZQViewController::buildUI();
    view()->setBackgroundColor({230, 230, 230});
    PlanPage::dressBar(*this, "你对什么感兴趣？", 150, [] { ZQRoute::route().dismissView(); });
    ADoffsetY = 40;
    // Comes before loading, so the next button cannot be used until an interest is picked.
    choose(none);
    loadData({});
}

void ZQReadPlanInterestingViewController::loadData(const QVariant&) {
    showLoadingWhile(this, tellServersWords(interestingBusiness->getIntersetingTags()));
}

// An empty answer gets its own picture and text with a way to refresh; other codes get a default
// ZQPromptMetadata.
ZQPromptMetadata ZQReadPlanInterestingViewController::promptMetadataForError(int code) {
    return code == emptyResult ? ZQPromptMetadata{"blank_none", "现在还没有可选的主题", refreshAnswer()}
                               : ZQPromptMetadata();
}

// This also runs when the next page covers this one, so whoever comes back has to pick again.
// nextStep() has read the tag by then.
void ZQReadPlanInterestingViewController::viewDidDisappear(bool animated) {
    ZQViewController::viewDidDisappear(animated);
    choose(none);
}

Ref<UICollectionViewCell> ZQReadPlanInterestingViewController::cellForItem(UICollectionView*,
                                                                           const NSIndexPath& path) {
    const auto cell = collectionView->dequeueReusableCell("ReadPlanInterestingCollectionViewCell");
    auto& tagCell = static_cast<ReadPlanInterestingCollectionViewCell&>(*cell);
    const Ref<ReadingPlanTags> tag = interestingBusiness->tags().at(path.row);
    // setModel() derives the colour from rowIndex, so it has to be written first. It is written
    // into the tag object that the business holds.
    tag->rowIndex = path.row;
    tagCell.setModel(*tag);
    // Set on each cell, chosen or not, because a reused cell may still carry the state of its
    // former row.
    tagCell.itemBtn->setSelected(path.row == selectedItemIndex);
    return cell;
}

Ref<UICollectionReusableView>
ZQReadPlanInterestingViewController::viewForSupplementaryElement(UICollectionView*, UICollectionElementKind,
                                                                 const NSIndexPath&) {
    return collectionView->dequeueReusableSupplementaryView("ZQReadPlanInterestingCollectionViewHeaderView");
}

double ZQReadPlanInterestingViewController::minimumInteritemSpacingForSection(UICollectionView*,
                                                                              UICollectionViewFlowLayout*,
                                                                              int) {
    // Shares what is left of the line between the two gaps of three items, which together take
    // 255/320 of the screen's width. With a grid and a screen both 320 wide this gives (320 - 28 -
    // 255) / 2 = 18.5.
    return (collectionView->width() - 28 - UIScreen::mainScreen().bounds().width() * 255 / 320) / 2;
}

void ZQReadPlanInterestingViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    // The pick lives in selectedItemIndex, so the grid's own selection is cleared at once.
    collectionView->deselectItem(path, false);
    // A tap on the picked item takes the pick back: with 2 picked, tapping 2 leaves none, while
    // tapping 4 moves the pick to 4.
    choose(path.row == selectedItemIndex ? none : path.row);
}

void ZQReadPlanInterestingViewController::choose(int index) {
    selectedItemIndex = index;
    PlanPage::setCanGoOn(*nextStepBtn, index != none);
    collectionView->reloadData();
}

void ZQReadPlanInterestingViewController::nextStep() {
    // value() gives a null Ref for an index outside the list, as none is, so nothing is opened
    // without a pick.
    const Ref<ReadingPlanTags> tag = interestingBusiness->tags().value(selectedItemIndex);
    if (!tag) return;
    const auto plans = make<ZQReadPlanRecommendViewController>();
    plans->tagId = tag->tagId;
    plans->tagName = tag->tagName;
    plans->fromType = fromType;
    ZQRoute::route().pushView(plans);
}

#include "moc_ZQReadPlanInterestingViewController.cpp"
