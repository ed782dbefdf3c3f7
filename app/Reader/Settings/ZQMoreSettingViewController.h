/*
 * Joins a settings page, its table and the selectors in it with a delegate that carries out the
 * choices. The controller is its own data source and listens to the font list and the selectors.
 * What depends on the delegate or on the book is read while the view loads, so a later change of
 * either doesn't redraw the controls.
 */
#pragma once

#include "app/Reader/Fonts/ZQFontListViewController.h"
#include "app/Reader/Settings/ZQSegmentView.h"
#include "platform/ui/UISwitch.h"

class ZQReaderFlipModeTipView;

// Applies and stores what is chosen on the page; only the two switches store themselves.
class ZQMoreSettingDelegate {
public:
    virtual ~ZQMoreSettingDelegate() = default;
    // Called only when the font list is left with an index other than the stored one.
    virtual void fontChanged(int index) = 0;
    // The position among the titles: 0 for continuous, 1 for sliding, 2 for no effect.
    virtual void pageFlipAnimationChanged(int type) = 0;
    // 0 is the classic mode and 1 the single-handed one.
    virtual void pageFlipAreaChanged(int type) = 0;
    virtual void nightModeBackgroundChanged(int index) = 0;
    // Asked once for each night button as it is made. The button keeps that colour.
    virtual QColor nightModeBackgroundColorForIndex(int index) = 0;
    // The switch has stored the value by then; this is for applying it to the open book.
    virtual void setBig5EncodingEnabled(bool enabled) = 0;
};

// The reader's rarer settings, presented in a navigation controller of their own. Its delegate and what the
// book supports are set before its view is loaded.
class ZQMoreSettingViewController : public ZQReaderSettingPage,
                                    public ZQFontListDelegate,
                                    public ZQSegmentViewDelegate,
                                    public UITableViewDataSource,
                                    public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<UILabel>, fontNameLabel)
    FIELD(Ref<UISwitch>, autoOpenSwitch)
    FIELD(Ref<UISwitch>, big5Switch)
    FIELD(Ref<UITableViewCell>, fontCell)
    FIELD(Ref<UITableViewCell>, big5Cell)
    FIELD(QList<Ref<UITableViewCell>>, choiceCells) // their choices stand below their names
    FIELD(Ref<UITableViewCell>, animationCell)
    FIELD(Ref<UITableViewCell>, flipAreaCell)
    FIELD(Ref<UITableViewCell>, nightCell)
public:
    // Null until the view is loaded, as is the next one; the list of buttons is empty until then.
    Ref<ZQSegmentView> animationSelectControl;
    Ref<ZQSegmentView> flipPageAreaSelectControl;
    QList<Ref<UIButton>> nightButtons;

    ZQMoreSettingViewController();
    ~ZQMoreSettingViewController() override;

    Weak<ZQMoreSettingDelegate> delegate() const { return delegate_; }
    // Held weakly, so someone else has to keep the delegate alive. Once it is gone choices are no
    // longer passed on, though the switches still store theirs.
    void setDelegate(const Weak<ZQMoreSettingDelegate>& delegate) { delegate_ = delegate; }
    bool isBig5EncodingSupported() const { return supportsBig5; }
    // Also decides whether a tap on the row explains why the switch is disabled.
    void setIsBig5EncodingSupported(bool isSupported) { supportsBig5 = isSupported; }

    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;

    void fontListViewWillGoBack(ZQFontListViewController* list) override;
    void segmentViewDidClickSegmentIndex(ZQSegmentView* view, int index) override;
    // The section is ignored: all rows belong to one.
    int numberOfRowsInSection(UITableView*, int) override { return cells.size(); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    double heightForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

private:
    void backBtnClicked() override;
    Q_SLOT void isAutoOpenLastReadBookOnStatedChanged();
    Q_SLOT void isBig5EncodingEnabledChanged();
    void nightBgBtnClicked(UIButton* button);

    void loadCells();
    Ref<ZQSegmentView> addSelector(UITableViewCell& cell, const QStringList& titles, int chosen);
    void addNightButtons();
    void markNightButton(int index);
    void showFontListView();
    void showFlipAreaChangedTip(bool isSingleHand);
    void updateSelectedFontName();

    // In the order of the rows, so the row number is the index.
    QList<Ref<UITableViewCell>> cells;
    // Null until the flip area is changed for the first time.
    Ref<ZQReaderFlipModeTipView> flipModeTipView;
    Weak<ZQMoreSettingDelegate> delegate_;
    bool supportsBig5 = false;
};
