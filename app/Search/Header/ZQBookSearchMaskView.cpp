/*
 * Keeps the chosen kind of search and lets the user change it in a popover. The popover is made at
 * the first opening and kept for later ones. A pick travels from the picker's selectBlock to
 * configTypeIndex, which stores it and tells the page.
 */
#include "app/Search/Header/ZQBookSearchMaskView.h"

#include "app/Search/Header/SearchBookTypeController.h"
#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBookSearchMaskView)

Ref<ZQBookSearchMaskView> ZQBookSearchMaskView::maskView() {
    return loadNibWithName<ZQBookSearchMaskView>("ZQBookSearchMaskView");
}

void ZQBookSearchMaskView::configTypeIndex(int kind) {
    // Stored before the block runs, so code called from there already sees the new kind.
    lastSelectTag = kind;
    if (selectSearchTypeBlock) selectSearchTypeBlock(kind);
}

void ZQBookSearchMaskView::openPicker() {
    if (!popoverController) makePopover();
    // The rectangle is in the label's own coordinates, moved 15 down, and the arrow points up at
    // it.
    popoverController->presentPopoverFromRect(lblBookType->bounds().translated(0, 15), lblBookType.get(),
                                              PopoverArrow::Up, true);
}

void ZQBookSearchMaskView::makePopover() {
    const auto picker = make<SearchBookTypeController>();
    picker->selectBlock = [this](int kind) {
        popoverController->dismissPopover(true);
        // Picking the current kind just closes the popover and reports nothing.
        if (kind != lastSelectTag) configTypeIndex(kind);
    };
    popoverController = make<PopoverController>(picker);
    popoverController->setPopoverContentSize(SearchBookTypeController::preferredSize);
    PopoverTheme& theme = popoverController->theme; // the picker brings its own background
    theme.arrowHeight = theme.arrowBase = theme.cornerRadius = 0;
    theme.fillColor = Qt::transparent;
}

#include "moc_ZQBookSearchMaskView.cpp"
