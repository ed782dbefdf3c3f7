#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UITableViewCell.h"

// A line of the table of contents: its title, and its page, a mark that it is free, or a lock.
class ZQReaderCategoryCell : public UITableViewCell {
    Q_OBJECT
public:
    ZQReaderCategoryCell();

    void show(const ZQOutline& outline, const ZQEBook& book, bool isCurrent, bool isNightMode);
    UIImageView* lockIcon() const { return lock.get(); }

    void prepareForReuse() override;
    void layoutSubviews() override;

private:
    Ref<UIImageView> lock;
};
