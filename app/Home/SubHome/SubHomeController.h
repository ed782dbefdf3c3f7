#pragma once

#include "app/Home/SubHome/SubHomeBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// sb://SubHome: the community's front page, as the server composes it. It can be pushed, or be a tab.
class SubHomeController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant&) override;
    void viewWillAppear(bool animated) override;
    void handleTableCellEvent(const CellEvent& event) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    void addBarUpdatesButton();

    const Ref<SubHomeBusiness> subHomeBusiness = make<SubHomeBusiness>();
};
