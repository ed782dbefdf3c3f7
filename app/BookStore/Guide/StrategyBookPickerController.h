#pragma once

#include "app/BookStore/Guide/StrategyBookPickerBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/components/TitleSegmentedControl.h"

// Lets the user choose one book of the cloud shelf, the collection or the store, and leaves.
class StrategyBookPickerController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(Ref<UITextField>, wordField)
    FIELD(Ref<TitleSegmentedControl>, sources)
public:
    Q_SIGNAL void picked(const Ref<StrategySearchBookModel>& book);

    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    Q_SLOT void search();

    const Ref<StrategyBookPickerBusiness> books = make<StrategyBookPickerBusiness>();
    QString word; // of the list; the field may have moved on
};
