#pragma once

#include "platform/core/Object.h"

// Makes a class an option: it can be checked. A server's answer does not fill the mark.
#define OPTION_ITEM                                                                                          \
    Q_CLASSINFO("checked", "-")                                                                              \
    OBSERVED(bool, checked, setChecked)

// Keeps which one of a list of options is chosen, and sets their marks. It owns the options; the page keeps
// the group.
class OptionGroup : public Object {
    Q_OBJECT
public:
    static constexpr qsizetype none = -1;

    template <typename Option>
    static Ref<OptionGroup> groupWithOptions(const QList<Ref<Option>>& options, qsizetype initialSelect) {
        const auto group = make<OptionGroup>();
        group->options = {options.begin(), options.end()};
        group->selectOptionAtIndex(initialSelect);
        group->oldIndex = group->selectIndex;
        return group;
    }

    QList<Ref<Object>> options;
    qsizetype selectIndex = none;
    qsizetype oldIndex = none; // before the last change

    void selectOptionAtIndex(qsizetype index); // one outside of the list changes nothing
    void selectOption(Object* option) { selectOptionAtIndex(options.indexOf(Ref(option))); }
    void unselectOption(Object* option);

    template <typename Option = Object>
    Option* selectedOption() const {
        return dynamic_cast<Option*>(options.value(selectIndex).get());
    }
};

// An option that a checked cell can show and choose. The page sets its group.
//
//     class PayMethod : public ZQModel, public ZQCheckableTableViewCellViewModel {
//         Q_OBJECT
//         OPTION_ITEM
//         FIELD(QString, name)
//     };
class ZQCheckableTableViewCellViewModel {
public:
    virtual ~ZQCheckableTableViewCellViewModel() = default;
    QPointer<OptionGroup> optionsGroup;
};

bool isOptionChecked(const Object* option); // false for none, and for what has no mark
