#pragma once

// What the steps of a layout take from its WorkLimit. The unit is one element set on a line.
namespace engine::LayoutCost {

constexpr double line = 4;
constexpr double label = 16;
constexpr double page = 32;
constexpr double box = 2;
constexpr double look = 0.25; // at a label, a line or a page that is passed on the way to another

// What the layout of a document may take.
constexpr double allowedAtLeast = 200000;
constexpr double allowedForElement = 64;
constexpr double allowedForLabel = 256;

}
