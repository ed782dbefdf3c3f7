#pragma once

#include "app/ZQ50API/Search/SearchRecords.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIScrollView.h"

class SearchBookCategoryItemView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIButton>, btnCategory)
public:
    void awakeFromNib() override;
};

// The categories of the books that were found, in a row that scrolls.
class SearchBookCategoryView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIScrollView>, contentScrollView)
    Q_PROPERTY(int selectedSegmentIndex READ selectedSegmentIndex WRITE setSelectedSegmentIndex NOTIFY
                   selectedSegmentIndexChanged)
public:
    void configCategoryItemForCategoryList(const SearchCategoryList& categories); // selects the first
    qsizetype count() const { return categoryItemViewList.size(); }

    int selectedSegmentIndex() const { return selected; }
    void setSelectedSegmentIndex(int index);
    Q_SIGNAL void selectedSegmentIndexChanged(); // on every set
    void showSelection(int index);               // without telling anybody

private:
    QList<Ref<SearchBookCategoryItemView>> categoryItemViewList;
    int selected = 0;
};
