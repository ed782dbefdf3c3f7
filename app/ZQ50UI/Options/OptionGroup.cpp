/*
 * Moves the one mark in a list of options: the old choice loses it before the new one gets it,
 * then both indexes follow.
 */
#include "app/ZQ50UI/Options/OptionGroup.h"

#include "platform/core/Properties.h"

namespace {
void markOption(Object* option, bool checked) {
    if (option && hasSetter(*option, "checked")) option->setValueForKey(checked, "checked");
}
}

bool isOptionChecked(const Object* option) { return option && option->property("checked").toBool(); }

void OptionGroup::selectOptionAtIndex(qsizetype index) {
    const Ref<Object> chosen = options.value(index), before = selectedOption();
    // A chosen option that has lost its mark passes this test and is marked again.
    if (!chosen || (chosen == before && isOptionChecked(chosen.get()))) return;
    markOption(before.get(), false);
    markOption(chosen.get(), true);
    oldIndex = std::exchange(selectIndex, index);
}

void OptionGroup::unselectOption(Object* option) {
    markOption(option, false);
    oldIndex = selectIndex = none;
}

#include "moc_OptionGroup.cpp"
