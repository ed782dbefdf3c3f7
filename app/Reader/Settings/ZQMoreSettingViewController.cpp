/*
 * Builds a table of settings from the cells of a nib, sets their controls to the stored values
 * once when the view loads, and passes what is chosen on to the delegate. Rows are recognised by
 * comparing cells and not by number, so their order is that of the nib. The font is chosen on a
 * pushed list, which reports back through `fontListViewWillGoBack` before the name on this page is
 * renewed.
 */
#include "app/Reader/Settings/ZQMoreSettingViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Reader/Tips/ZQReaderFlipModeTipView.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ZQMoreSettingViewController)

namespace {
constexpr double cellContentMargin = 20;
constexpr double nightButtonSide = 36;
constexpr double nightButtonMargin = 37;
constexpr QSizeF tipSize(135, 180);
}

// Constructor and destructor stand here because the header only declares
// `ZQReaderFlipModeTipView`, while here the type is complete for the member that holds it.
ZQMoreSettingViewController::ZQMoreSettingViewController() = default;
ZQMoreSettingViewController::~ZQMoreSettingViewController() = default;

void ZQMoreSettingViewController::viewDidLoad() {
    ZQReaderSettingPage::viewDidLoad();
    view()->setBackgroundColor({235, 235, 235});
    // Comes before the data source is set, so that the table finds its rows when it first asks for
    // them.
    loadCells();
    tableView->setDataSource(this);
    tableView->setDelegate(this);
}

void ZQMoreSettingViewController::viewWillAppear(bool animated) {
    ZQReaderSettingPage::viewWillAppear(animated);
    // Done at each appearance and not only on loading, as the page also comes back from the font
    // list.
    updateSelectedFontName();
}

void ZQMoreSettingViewController::loadCells() {
    // Loading with this object as owner also fills the fields used below. The cast isn't checked,
    // so the nib may hold nothing but cells at its top level.
    for (const auto& cell : UINib::load("ZQMoreSettingCells", this))
        cells << static_cast<UITableViewCell*>(cell.get());
    autoOpenSwitch->setOn(ZQGlobal::isAutoOpenLastReadBookOn());
    // For a book that doesn't support it the switch stands at off, but the stored choice stays as
    // it was for other books.
    big5Switch->setOn(supportsBig5 && ZQGlobal::isBig5EncodingEnabled());
    big5Switch->setEnabled(supportsBig5);
    big5Switch->setUserInteractionEnabled(supportsBig5); // a tap on it is one on its row, which tells why
    animationSelectControl =
        addSelector(*animationCell, {"连续", "滑动", "无效果"}, ZQGlobal::getReaderPageFlipAnimationType());
    flipPageAreaSelectControl =
        addSelector(*flipAreaCell, {"经典模式", "单手模式"}, ZQGlobal::getReaderPageFlipAreaType());
    addNightButtons();
}

Ref<ZQSegmentView> ZQMoreSettingViewController::addSelector(UITableViewCell& cell, const QStringList& titles,
                                                            int chosen) {
    const QColor grey(150, 150, 150);
    // The empty rectangle is enough, since the constraints below give the selector its place and
    // size.
    const auto selector = make<ZQSegmentView>(QRectF(), titles.size(), Qt::white, grey, grey, Qt::white);
    selector->setTitleArray(titles);
    selector->setTitleFont(UIFont::systemFontOfSize(14));
    selector->setSelectedIndex(chosen);
    selector->setDelegate(this);
    UIView* content = cell.contentView();
    content->addSubview(selector);
    // The selector reaches from 45 to 85, below the name of the setting, which leaves 16 of the
    // row's height of 101.
    NSLayoutConstraint::activate({selector->leftAnchor() == content->leftAnchor() + cellContentMargin,
                                  selector->rightAnchor() == content->rightAnchor() - cellContentMargin,
                                  selector->topAnchor() == content->topAnchor() + 45,
                                  selector->heightAnchor() == 40});
    return selector;
}

void ZQMoreSettingViewController::addNightButtons() {
    constexpr int count = ZQReaderSettingValues::nightBackgroundCount;
    // The middle of the first button, 37 + 18 = 55 from the left edge. The last one is as far from
    // the right edge.
    constexpr double firstMiddle = nightButtonMargin + nightButtonSide / 2;
    UIView* content = nightCell->contentView();
    for (int index = 0; index < count; index++) {
        const auto button = make<UIButton>();
        if (delegate_) button->UIView::setBackgroundColor(delegate_->nightModeBackgroundColorForIndex(index));
        button->setTitle("A");
        button->setTitleColor(ZQReaderSettingValues::textColor(true));
        button->setFont(UIFont::systemFontOfSize(16));
        button->setCornerRadius(nightButtonSide / 2);
        button->setBorderColor(ZQReaderSettingValues::chosenColor());
        // The tag carries the index of the background to `nightBgBtnClicked` and
        // `markNightButton`.
        button->setTag(index);
        button->setExclusiveTouch(true);
        button->addTarget(this, &ZQMoreSettingViewController::nightBgBtnClicked, UIControl::TouchUpInside);
        content->addSubview(button);
        // Spreads the middles evenly at any width. With five buttons on a width of 375, index 0
        // stands at 55, index 2 at 187.5 and index 4 at 375 - 55 = 320. There must be at least two
        // buttons, or this would divide by zero.
        const double part = double(index) / (count - 1);
        NSLayoutConstraint::activate(
            {button->centerXAnchor() == content->rightAnchor() * part + firstMiddle * (1 - 2 * part),
             button->topAnchor() == content->topAnchor() + 42, button->widthAnchor() == nightButtonSide,
             button->heightAnchor() == nightButtonSide});
        nightButtons << button;
    }
    // By day no button is marked, so each of them can be tapped.
    if (ZQGlobal::getReaderNightModeState()) markNightButton(ZQGlobal::getReaderBackgroundIndex(true));
}

void ZQMoreSettingViewController::markNightButton(int index) {
    for (const auto& button : nightButtons) {
        // The chosen button is disabled, so a second tap on it doesn't report the same background
        // again. The border then follows from that state.
        button->setEnabled(button->tag() != index);
        button->setBorderWidth(button->isEnabled() ? 0 : 2);
    }
}

Ref<UITableViewCell> ZQMoreSettingViewController::cellForRow(UITableView*, const NSIndexPath& path) {
    return cells[path.row];
}

double ZQMoreSettingViewController::heightForRow(UITableView*, const NSIndexPath& path) {
    // The taller rows have their choices below the name; the others are a single line.
    return choiceCells.contains(cells[path.row]) ? 101 : 48;
}

void ZQMoreSettingViewController::didSelectRow(UITableView* table, const NSIndexPath& path) {
    table->deselectRow(path, true);
    if (cells[path.row] == fontCell) showFontListView();
    if (cells[path.row] == big5Cell && !supportsBig5)
        ZQHUD::alertWithMessage("因版权方要求，该书暂不支持繁简转换。");
}

void ZQMoreSettingViewController::showFontListView() {
    const auto list = make<ZQFontListViewController>();
    list->setDelegate(this);
    if (auto* navigation = navigationController()) navigation->pushViewController(list, true);
}

void ZQMoreSettingViewController::fontListViewWillGoBack(ZQFontListViewController* list) {
    // Going back without another choice reports nothing, which spares the delegate from applying
    // the same font again.
    if (list->selectedIndex() == ZQGlobal::getReaderFontIndex()) return;
    if (delegate_) delegate_->fontChanged(list->selectedIndex());
    updateSelectedFontName();
}

void ZQMoreSettingViewController::updateSelectedFontName() {
    // Without a current font the label keeps the text it had.
    if (const auto font = ZQReaderFontManager::sharedManager().currentFont())
        fontNameLabel->setText("字体：" + font->displayFontName);
}

void ZQMoreSettingViewController::isAutoOpenLastReadBookOnStatedChanged() {
    ZQGlobal::setIsAutoOpenLastReadBookOn(autoOpenSwitch->isOn());
}

void ZQMoreSettingViewController::isBig5EncodingEnabledChanged() {
    // Stored before the delegate is told, so whatever it does in answer already finds the new
    // value.
    ZQGlobal::setIsBig5EncodingEnabled(big5Switch->isOn());
    if (delegate_) delegate_->setBig5EncodingEnabled(big5Switch->isOn());
}

void ZQMoreSettingViewController::segmentViewDidClickSegmentIndex(ZQSegmentView* selector, int index) {
    // Both selectors report here and are told apart by identity. Their indices follow the order of
    // the titles given in `loadCells`, so 1 is the single-handed mode.
    const bool isFlipArea = flipPageAreaSelectControl == selector;
    if (isFlipArea) showFlipAreaChangedTip(index == 1);
    if (!delegate_) return;
    isFlipArea ? delegate_->pageFlipAreaChanged(index) : delegate_->pageFlipAnimationChanged(index);
}

void ZQMoreSettingViewController::showFlipAreaChangedTip(bool isSingleHand) {
    // Made at the first change and then used again. It is centred for the width at that time: on
    // 375 it begins at (375 - 135) / 2 = 120.
    if (!flipModeTipView)
        flipModeTipView =
            make<ZQReaderFlipModeTipView>(QRectF({(view()->width() - tipSize.width()) / 2, 5}, tipSize));
    flipModeTipView->setIsSingleHandMode(isSingleHand);
    flipModeTipView->showInView(view());
}

void ZQMoreSettingViewController::nightBgBtnClicked(UIButton* button) {
    // The mark moves at once, without waiting for the delegate's answer.
    markNightButton(button->tag());
    if (delegate_) delegate_->nightModeBackgroundChanged(button->tag());
}

void ZQMoreSettingViewController::backBtnClicked() { dismissViewController(true); }

#include "moc_ZQMoreSettingViewController.cpp"
