/*
 * Ties a feed list to a business of its own: the page loads through that business and keeps the
 * home tab's badge in step with its appearing.
 */
#pragma once

#include "app/Home/Feed/FeedController.h"
#include "app/Home/Feed/ZQHomeListBusiness.h"

// sb://Home/ZQCommunityHotViewController: the community's recommended feed.
class ZQCommunityHotViewController : public FeedController {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;

private:
    const Ref<ZQHomeListBusiness> homeListBusiness = make<ZQHomeListBusiness>();
};
