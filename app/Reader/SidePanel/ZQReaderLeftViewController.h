#pragma once

#include "app/Reader/Marks/ZQBookmarkViewController.h"
#include "app/Reader/SidePanel/ZQReaderCategoryViewController.h"

class ZQReaderLeftViewDelegate {
public:
    virtual ~ZQReaderLeftViewDelegate() = default;
    virtual void closeLeftView() = 0;
};

// The panel beside the reader: contents, bookmarks and notes below a row of tabs. Its host moves it, and
// calls viewWillAppear before it slides in.
class ZQReaderLeftViewController : public UIViewController, public UIScrollViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIImageView>, textureView)
    FIELD(Ref<UIScrollView>, scrollview)
    FIELD(Ref<UIButton>, backButton)
public:
    QList<Ref<UIButton>> topButtons;

    void setBook(const Ref<ZQEBook>& newBook) { book = newBook; } // before the view is loaded
    bool isNightMode() const { return nightMode; }
    void setIsNightMode(bool isNightMode) { nightMode = isNightMode; } // shows with updateViewStyle
    void setDelegate(const Weak<ZQReaderLeftViewDelegate>& host) { delegate = host; }
    // That of the book's pages; a texture is stretched over the panel.
    void setBackground(const QColor& color, const UIImage& texture = {});

    // Asking for a page loads the view.
    ZQReaderCategoryViewController* categoryView();
    ZQBookmarkViewController* bookmarkView();
    ZQBookmarkViewController* noteView(); // null for a comic
    UIViewController* selectedViewController() const;
    void updateViewStyle();

    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;
    void viewDidLayoutSubviews() override;
    void scrollViewDidScroll(UIScrollView*) override;

private:
    Q_SLOT void backBtnClicked();
    void topBtnClicked(UIButton* button);

    void addPages();
    void addTabs();
    void layOutTabs();
    void layOutPages();
    void pageChanged(int page);

    Ref<ZQEBook> book = make<ZQEBook>();
    Weak<ZQReaderLeftViewDelegate> delegate;
    Ref<ZQReaderCategoryViewController> contents;
    Ref<ZQBookmarkViewController> bookmarks;
    Ref<ZQBookmarkViewController> notes;
    QList<Ref<UIView>> topSeperaters;
    int curSelectType = 0;
    bool nightMode = false;
};
