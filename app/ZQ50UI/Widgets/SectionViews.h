#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UILabel.h"

// What stands above the sections of a list. Each shows its model as soon as it is set.
class SectionLeftView : public ZQView {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
    OBSERVED(QVariant, model, setModel) // a text
public:
    void awakeFromNib() override;
};

class SectionTimeView : public ZQView {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
    OBSERVED(QVariant, model, setModel) // milliseconds since 1970
public:
    void awakeFromNib() override;
};

class SectionForBarMemberListView : public ZQView {
    Q_OBJECT
    FIELD(Ref<UILabel>, sectionTitle)
    OBSERVED(QVariant, model, setModel) // a text
public:
    void awakeFromNib() override;
};
