#pragma once

#include "app/BookBar/Books/BarBookBusiness.h"
#include "app/BookBar/Books/BarBookCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// The books that a bar is about. The bar's page gives it the bar's name as its title.
class BarBookController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(QString, barID)
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    Q_SLOT void handleBarBookCellEvent(BarBookCell* cell, const NSIndexPath&, int event, UIView*);

private:
    const Ref<BarBookBusiness> bookBusiness = make<BarBookBusiness>();
};
