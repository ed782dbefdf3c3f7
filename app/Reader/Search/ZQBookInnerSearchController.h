#pragma once

#include "app/Reader/Search/BookSearch.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UITextField.h"

class ZQReaderSearchResultCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, chapterNameLabel)
    FIELD(Ref<UILabel>, contentLabel)
};

// Searches the open book at every letter that is typed, and lists the hits as they come.
class ZQBookInnerSearchController : public ZQViewController,
                                    public UITableViewDataSource,
                                    public UITableViewDelegate,
                                    public UITextFieldDelegate {
    Q_OBJECT
    FIELD(Ref<UITextField>, searchField)
    FIELD(Ref<UIButton>, clearButton)
    FIELD(Ref<UILabel>, countLabel)
    FIELD(Ref<UILabel>, noResultLabel)
    FIELD(QList<Ref<UIButton>>, webButtons)
    FIELD(Ref<UITableView>, tableView)
public:
    QPointer<ZQKernel> kernel;
    BookSearch search;

    Q_SIGNAL void didClickedCloseBtn();
    Q_SIGNAL void didClickedSearchResultAtIndex(int index);
    Q_SIGNAL void searchWithBaidu(const QString& text);
    Q_SIGNAL void searchWithBing(const QString& text);

    Q_SLOT void closeBtnClicked() { emit didClickedCloseBtn(); }
    Q_SLOT void baiduBtnClicked() { emit searchWithBaidu(searchField->text()); }
    Q_SLOT void bingBtnClicked() { emit searchWithBing(searchField->text()); }
    Q_SLOT void clearBtnClicked();
    Q_SLOT void textDidChange();

    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;

private:
    void updateButtons();
    void startSearch();
    void showNewResults();
    void emptyList();
    void extendList();
    void showEndOfSearch();
    void showCount();
    QString chapterNameOf(const ZQBookInnerSearchResult& result) const;

    bool textFieldShouldReturn(UITextField*) override;
    int numberOfRowsInSection(UITableView*, int) override { return listedRows; }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;
    void scrollViewDidScroll(UIScrollView*) override { extendList(); }

    int listedRows = 0;
};
