#pragma once

class UIView;

// A view that can give up its room, so that its neighbours close up. Its layout file names what goes:
//
//     <UILabel outlet="summaryLabel" collapsible="height top" top="title.bottom + 8" left="15" right="-15"/>
//     setCollapsed(summaryLabel.get(), summary.isEmpty());
//
// "width" and "height" become 0, also where the content gives them; "left", "right", "top" and "bottom" close
// the gap at that edge, whichever of the two views states it. A view that is as high as the views in it needs
// one constraint inside that gives way: bottom="-8 @999".
void setCollapsed(UIView* view, bool collapsed);
bool isCollapsed(const UIView* view);

// The same as the attribute, for a view that is made in code.
void setCollapsible(UIView* view, const char* parts);
