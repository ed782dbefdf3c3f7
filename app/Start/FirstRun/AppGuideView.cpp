#include "app/Start/FirstRun/AppGuideView.h"

#include "app/Common/Welcome.h"
#include "platform/core/UserDefaults.h"

namespace {
const QString guideKey = "AppGuideKey";
}

bool AppGuideView::hasShowAppGuide() { return UserDefaults::standard().contains(guideKey); }

void AppGuideView::showGuideView() {
    if (hasShowAppGuide()) return;
    Welcome::coverScreen(make<AppGuideView>(QStringList{"guide1", "guide2", "guide3"}));
}

AppGuideView::AppGuideView(const QStringList& images) {
    scrollView->setPagingEnabled(true);
    scrollView->bounces = false;
    scrollView->showsHorizontalScrollIndicator = false;
    scrollView->setDelegate(this);
    addSubview(scrollView);
    for (const QString& name : images)
        contentViews << make<UIImageView>(UIImage::imageNamed("UI/Guide/" + name + "-750h"));
    contentViews << make<UIImageView>();
    for (const Ref<UIImageView>& page : std::as_const(contentViews))
        scrollView->addSubview(page);
}

void AppGuideView::layoutSubviews() {
    UIView::layoutSubviews();
    scrollView->setFrame(bounds());
    for (int page = 0; page < contentViews.size(); page++)
        contentViews[page]->setFrame({QPointF(width() * page, 0), size()});
    scrollView->setContentSize({width() * contentViews.size(), height()});
}

void AppGuideView::scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) {
    if (!willDecelerate) endOnBlankPage();
}

void AppGuideView::endOnBlankPage() {
    if (scrollView->contentOffset().x() < scrollView->maximumContentOffset().x()) return;
    UserDefaults::standard().set(guideKey, true);
    mainQueue(this, [this] { removeFromSuperview(); }); // once the pager has done with its movement
}

#include "moc_AppGuideView.cpp"
