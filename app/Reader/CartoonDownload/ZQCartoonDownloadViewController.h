#pragma once

#include "app/Reader/CartoonDownload/ZQCartoonDownloadView.h"
#include "app/Reader/CartoonDownload/ZQMyCartoonDownloadView.h"
#include "app/ZQ50UI/Widgets/CustomSegmentedControl.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// "下载管理" of a serial comic. It lies as the reader does; the downloads go on when it has left.
class ZQCartoonDownloadViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<CustomSegmentedControl>, segmentedControl)
    FIELD(Ref<ZQCartoonDownloadView>, cartoonDownloadView)
    FIELD(Ref<ZQMyCartoonDownloadView>, myCartoonDownloadView)
public:
    ZQCartoonDownloadViewController() { setEdgesForExtendedLayout(NoEdge); }

    void setDownloadManager(const Ref<ZQCartoonDownloadManager>& manager); // before the view loads
    Q_SIGNAL void closeZQCartoonDownloadView();                            // however it leaves

    void buildUI() override;
    void viewDidAppear(bool animated) override;
    void didMoveToParentViewController(UIViewController* parent) override;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;

private:
    Q_SLOT void segmentedControlChangedValue();
    Q_SLOT void backBtnClicked();
    void buildTabs();
    void connectPicker();
    bool liesAcross() const;

    Ref<ZQCartoonDownloadManager> downloadManager;
};
