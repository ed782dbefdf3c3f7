/*
 * Lists the manager's fonts, to be chosen or downloaded. A tap on a row and one on its button both
 * end in fontTapped, which acts by the font's state. The rows aren't touched directly: they follow
 * the signals of their fonts. The list is saved when the page disappears.
 */
#include "app/Reader/Fonts/ZQFontListViewController.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQFontListViewController)

ZQFontListViewController::ZQFontListViewController(ZQReaderFontManager& manager) : manager(&manager) {
    mark(manager.currentFont());
}

void ZQFontListViewController::viewDidLoad() {
    ZQReaderSettingPage::viewDidLoad();
    view()->setBackgroundColor(Qt::white);
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    // Connected here for all fonts, not row by row, so that a failure is told even when the font's
    // row is out of sight.
    for (const auto& font : manager->fonts())
        connect(font.get(), &ZQReaderFont::fontStateChanged, this,
                [this, font = font.get()] { tellOfFailure(*font); });
}

void ZQFontListViewController::viewDidDisappear(bool animated) {
    ZQReaderSettingPage::viewDidDisappear(animated);
    manager->saveFontListToFile();
}

Ref<UITableViewCell> ZQFontListViewController::cellForRow(UITableView* table, const NSIndexPath& path) {
    const auto cell = table->dequeueReusableCell("FontListCell");
    auto* fontCell = static_cast<ZQFontListCell*>(cell.get());
    fontCell->setDelegate(this);
    fontCell->setFont(manager->fonts()[path.row]);
    return cell;
}

void ZQFontListViewController::didSelectRow(UITableView* table, const NSIndexPath& path) {
    table->deselectRow(path, false);
    fontTapped(manager->fonts()[path.row]);
}

void ZQFontListViewController::rightButtonClickedInCell(ZQFontListCell* cell) { fontTapped(cell->font()); }

void ZQFontListViewController::fontTapped(const Ref<ZQReaderFont>& font) {
    // The order matters: a downloaded font is marked, one that is neither downloaded nor missing
    // is paused, and a missing one starts only while no other is downloading.
    if (font->fontState() == ZQFontStateDownloaded) return mark(font);
    if (!font->isMissing()) return manager->pauseDownloadFont(font);
    if (!manager->hasFontDownloading()) manager->downloadFont(font);
}

void ZQFontListViewController::mark(const Ref<ZQReaderFont>& font) {
    selectedIndex_ = manager->fonts().indexOf(font);
    // Goes through all the fonts, which also takes the mark off the former one.
    for (const auto& other : manager->fonts())
        other->setSelected(other == font);
}

void ZQFontListViewController::tellOfFailure(const ZQReaderFont& font) {
    if (font.fontState() != ZQFontStateInterrupted) return;
    ZQHUD::alertWithMessage(QString("字体“%1”暂时无法下载。").arg(font.displayFontName), view());
}

void ZQFontListViewController::backBtnClicked() {
    // The delegate hears of it first, while the page is still on the navigation stack.
    if (delegate) delegate->fontListViewWillGoBack(this);
    if (auto* navigation = navigationController()) navigation->popViewController(true);
}

#include "moc_ZQFontListViewController.cpp"
