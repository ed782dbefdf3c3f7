#pragma once

#include "app/BookBar/Square/SquarePage.h"
#include "app/ZQ50UI/Table/CellEvent.h"
#include "app/ZQ50UI/Table/ZQ50TableViewWithSectionProxy.h"

// "热贴": the posts that the seller picks from all bars.
class ZQBookBarHotPostViewController : public SquarePage {
    Q_OBJECT
    FIELD(Ref<ZQ50TableViewWithSectionProxy>, proxy)
public:
    ZQBookBarHotPostViewController() : SquarePage("现在还没有热贴") {}

    void buildData() override;
    void loadData(const QVariant& cursor) override;

private:
    void handleTableCellEvent(const CellEvent& event);
};
