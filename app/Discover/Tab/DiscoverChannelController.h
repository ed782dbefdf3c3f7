/*
 * Declares a pager that answers its base class from one model: the number of pages and the content
 * of each come from the loaded lists. Titles and pages share the same index, the position in that
 * list, so their order must agree.
 */
#pragma once

#include "app/ZQ50UI/Widgets/BZDSegmentView.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"

// Its model holds the lists of channels: dictionaries of "title" and "columnCode".
class DiscoverChannelBuisness : public ZQBusiness {
    Q_OBJECT
public:
    AsyncTask<> getChannelTagInfo();
};

// sb://Discover/DiscoverChannelController: the lists of channels side by side, below their titles.
class DiscoverChannelController : public SMPXViewController {
    Q_OBJECT
    FIELD(Ref<BZDSegmentView>, segmentedControl)
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant&) override { showLoadingWhile(this, lists->getChannelTagInfo()); }
    ZQPromptMetadata promptMetadataForError(int code) override;

    int numberOfPages() override { return lists->model().toList().size(); }
    Page controllerAtIndex(int index) override;
    Ref<UIScrollView> smp_contentScrollView() override;
    // The title is set before and after the scroll, so it is also right when the scroll ends on
    // another page than announced.
    void willScrollToPage(int index) override { selectTitle(index); }
    void didScrollToPage(int index) override { selectTitle(index); }

private:
    void openSearchController();
    void showLists();
    void selectTitle(int index);

    const Ref<DiscoverChannelBuisness> lists = make<DiscoverChannelBuisness>();
    // True only while selectTitle changes the selection.
    bool titleFollowsPage = false;
};
