#pragma once

#include "app/Services/WebPages/Body/BodyPictures.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/web/UIWebView.h"

class BarPostListModel;

// An activity's introduction, which is HTML; its model is the activity's post.
class ActivityDetailIntroduceCell : public ZQ50TableViewCell, public UIWebViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIWebView>, webView)
public:
    enum Event { HeightKnown = 1 }; // with the height that the row needs; again when pictures have come

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    void openPicturesIn(UIScrollView* list); // from now on

    static QString changeFontWithHtmlString(const BarPostListModel& post);

private:
    void reportHeight();
    bool webViewShouldStartLoad(UIWebView*, const HTTPRequest& request,
                                UIWebViewNavigationType type) override;

    QString shownPage;
    Ref<BodyPictures> pictures;
};
