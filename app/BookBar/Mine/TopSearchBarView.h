#pragma once

#include "platform/ui/components/UISearchBar.h"

class TopSearchBarViewDelegate {
public:
    virtual ~TopSearchBarViewDelegate() = default;
    virtual void searchButtonPress(const QString& /*text*/) {} // also when the text has been cleared
};

// A dark band with a search field and its button. Its look is in the layout of MyBarListVC.
class TopSearchBarView : public UIView, public UISearchBarDelegate {
    Q_OBJECT
    FIELD(Ref<UISearchBar>, searchBar)

public:
    Weak<TopSearchBarViewDelegate> delegate;

    void awakeFromNib() override;
    Q_SLOT void rightButtonPress();
    void searchBarSearchButtonClicked(UISearchBar*) override { rightButtonPress(); }
    void searchBarTextDidChange(UISearchBar*, const QString& text) override;
};
