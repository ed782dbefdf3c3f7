/*
 * Puts the contents, bookmark and note pages side by side in a horizontal scroll view, below a row
 * of tabs. The pages are child view controllers, and their order is also that of the tabs, the
 * button tags and the Page values, so one number selects them all. A tap on a tab only moves the
 * scroll offset; scrollViewDidScroll turns the offset into a page number for taps and swipes
 * alike, and pageChanged then updates curSelectType and the tabs. Pages have to be added before
 * tabs, as addTabs counts the children.
 */
#include "app/Reader/SidePanel/ZQReaderLeftViewController.h"

#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQReaderLeftViewController)

namespace {
enum Page { ContentsPage, BookmarksPage, NotesPage };

// Indexed by Page, so a new page needs its entry at the same position. The image name is a stem:
// "_on" is added for the chosen state and "_white" for night mode.
const struct {
    QString title;
    QString image;
} tabs[] = {{"目录", "iPhone_booklist"}, {"书签", "iPhone_bookmark"}, {"笔记", "iPhone_notes"}};
constexpr double tabHeight = 45;

Ref<UIButton> makeTab(int page) {
    const auto button = make<UIButton>();
    const UIImage chosenImage = UIImage::imageNamed(tabs[page].image + "_on");
    for (const auto state : QList<UIControl::State>{UIControl::Selected, UIControl::Highlighted,
                                                    UIControl::Selected | UIControl::Highlighted}) {
        button->setImage(chosenImage, state);
        button->setTitleColor(ZQReaderSettingValues::chosenColor(), state);
    }
    button->setTitle(tabs[page].title);
    button->setFont(UIFont::systemFontOfSize(14));
    button->setImageEdgeInsets({-2, -1, 0, 0});
    button->setTitleEdgeInsets({2, 0, 0, 0});
    button->setExclusiveTouch(true);
    button->setTag(page);
    button->setSelected(page == ContentsPage);
    return button;
}
}

void ZQReaderLeftViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    view()->layer()->setShadowRadius(5);
    scrollview->setDelegate(this);
    addPages();
    addTabs();
    updateViewStyle();
}

void ZQReaderLeftViewController::addPages() {
    const auto add = [this](const auto& page) {
        // page->view() loads the view, and the contents page reads its book while loading, so the
        // book is handed over first.
        page->setBook(book);
        page->setIsNightMode(nightMode);
        addChildViewController(page);
        scrollview->addSubview(page->view());
        page->didMoveToParentViewController(this);
    };
    contents = make<ZQReaderCategoryViewController>();
    add(contents);
    bookmarks = make<ZQBookmarkViewController>();
    add(bookmarks);
    // A comic stops at two pages, so notes stays null and addTabs makes only two tabs.
    if (book->isComic()) return;
    notes = make<ZQBookmarkViewController>();
    notes->setIsNoteList(true);
    add(notes);
}

void ZQReaderLeftViewController::addTabs() {
    for (int page = 0; page < childViewControllers().size(); page++) {
        topButtons << makeTab(page);
        topButtons.last()->addTarget(this, &ZQReaderLeftViewController::topBtnClicked,
                                     UIControl::TouchUpInside);
        view()->addSubview(topButtons.last());
        // A separator stands before each tab but the first.
        if (page == ContentsPage) continue;
        topSeperaters << make<UIView>();
        topSeperaters.last()->setUserInteractionEnabled(false);
        view()->addSubview(topSeperaters.last());
    }
}

void ZQReaderLeftViewController::viewDidLayoutSubviews() {
    UIViewController::viewDidLayoutSubviews();
    QPainterPath outline;
    outline.addRect(view()->bounds());
    view()->setShadowPath(outline);
    layOutTabs();
    layOutPages();
}

void ZQReaderLeftViewController::layOutTabs() {
    // With three tabs on a panel 300 wide, each tab is 100 wide and the separators stand at 100
    // and 200. The view has at least two tabs once it is loaded, so this doesn't divide by zero.
    const double width = view()->width() / topButtons.size();
    for (const auto& button : topButtons)
        button->setFrame({button->tag() * width, 0, width, tabHeight});
    for (int index = 0; index < topSeperaters.size(); index++)
        topSeperaters[index]->setFrame({(index + 1) * width, 10, 1, tabHeight - 20});
}

void ZQReaderLeftViewController::layOutPages() {
    const QSizeF size = scrollview->size();
    const auto& pages = childViewControllers();
    const QSizeF whole(pages.size() * size.width(), size.height());
    // Leaving here when the size is unchanged keeps a repeated layout from snapping a swipe in
    // progress back to a page.
    if (scrollview->contentSize() == whole) return;
    // Taken before the content size changes, since a scroll reported on the way could alter
    // curSelectType and lose the page to return to.
    const int shown = curSelectType;
    for (int page = 0; page < pages.size(); page++)
        pages[page]->view()->setFrame({{page * size.width(), 0}, size});
    scrollview->setContentSize(whole);
    scrollview->setContentOffset({shown * size.width(), 0}, false);
}

ZQReaderCategoryViewController* ZQReaderLeftViewController::categoryView() {
    loadViewIfNeeded();
    return contents.get();
}

ZQBookmarkViewController* ZQReaderLeftViewController::bookmarkView() {
    loadViewIfNeeded();
    return bookmarks.get();
}

ZQBookmarkViewController* ZQReaderLeftViewController::noteView() {
    loadViewIfNeeded();
    return notes.get();
}

UIViewController* ZQReaderLeftViewController::selectedViewController() const {
    return childViewControllers().value(curSelectType).get();
}

void ZQReaderLeftViewController::setBackground(const QColor& color, const UIImage& texture) {
    view()->setBackgroundColor(color);
    textureView->setImage(texture);
}

void ZQReaderLeftViewController::updateViewStyle() {
    loadViewIfNeeded();
    for (const auto& button : topButtons) {
        button->setTitleColor(nightMode ? QColor(Qt::white) : QColor(105, 105, 103));
        button->setImage(UIImage::imageNamed(tabs[button->tag()].image + (nightMode ? "_white" : "")));
    }
    for (const auto& line : topSeperaters)
        line->setBackgroundColor(nightMode ? QColor(121, 121, 121) : QColor(211, 210, 208));
    // This only stores the mode in the contents page, which recolours in its own viewWillAppear or
    // when its updateViewStyle is called.
    contents->setIsNightMode(nightMode);
    bookmarks->setIsNightMode(nightMode);
    if (notes) notes->setIsNightMode(nightMode);
}

// All pages are brought up to date, since a swipe shows the neighbour before it is the current one.
void ZQReaderLeftViewController::viewWillAppear(bool animated) {
    UIViewController::viewWillAppear(animated);
    updateViewStyle();
    // The pages get their frames here, so that the contents page can scroll its current row into
    // place when its turn comes below.
    view()->layoutIfNeeded();
    for (const auto& page : childViewControllers())
        page->viewWillAppear(false);
}

void ZQReaderLeftViewController::topBtnClicked(UIButton* button) {
    scrollview->setContentOffset({button->tag() * scrollview->width(), 0}, false);
}

void ZQReaderLeftViewController::scrollViewDidScroll(UIScrollView*) {
    if (topButtons.isEmpty() || scrollview->width() <= 0) return;
    // Half a page decides: at width 300 an offset of 160 gives 0.53, rounded to page 1, while 140
    // gives page 0. The clamp below holds overscroll at the first or last page.
    const int nearest = qRound(scrollview->contentOffset().x() / scrollview->width());
    const int page = std::clamp<int>(nearest, 0, topButtons.size() - 1);
    if (page != curSelectType) pageChanged(page);
}

void ZQReaderLeftViewController::pageChanged(int page) {
    curSelectType = page;
    for (const auto& button : topButtons)
        button->setSelected(button->tag() == page);
    if (page == ContentsPage) return;
    (page == NotesPage ? notes : bookmarks)->reloadData();
    addReaderClick(page == NotesPage ? "delNoteInListing" : "delLableInListing");
}

void ZQReaderLeftViewController::backBtnClicked() {
    if (delegate) delegate->closeLeftView();
}

#include "moc_ZQReaderLeftViewController.cpp"
