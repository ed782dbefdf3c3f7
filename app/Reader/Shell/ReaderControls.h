#pragma once

#include "app/Reader/Shell/ZQReaderBottomView.h"
#include "app/Reader/Shell/ZQReaderTopToolbar.h"

// The bars that lie over the pages. They come and go together, and are hidden at first.
class ReaderControls : public Object {
    Q_OBJECT

public:
    ReaderControls(UIView* contentView, const ZQReadBook& book, bool hasFullAuthority);

    UIView* const contentView; // in which the bars lie, over the pages
    const Ref<ZQReaderTopToolbar> topToolBar;
    const Ref<ZQReaderBottomView> bottomView;
    Ref<UIButton> downloadFontTipBtn; // null once it was tapped

    bool isHidden() const { return hidden; }
    void setHidden(bool hidden, bool animated);
    Q_SIGNAL void hiddenChanged(bool hidden); // what its receivers change moves with the bars

    void setHasPages(bool hasPages); // without any, the way back is open, and what doesn't ask for them
    void setIsNightMode(bool isNightMode);
    bool liesOnBar(const UITouch& touch) const;
    // Puts a strip of this height directly above the bottom bar, in front of the tip.
    void addAboveBottomView(const Ref<UIView>& strip, double height);
    void addFloating(const Ref<UIView>& view); // it comes and goes with the bars
    void removeDownloadFontTip();              // for good
    // These come and go in place of the usual bars, which are back when none are given.
    void setSubstituteBars(const QList<Ref<UIView>>& bars);

private:
    void addDownloadFontTip();
    void showState();

    bool hidden = true;
    QList<Ref<UIView>> substitutes;
    QList<Ref<UIView>> floating;
};
