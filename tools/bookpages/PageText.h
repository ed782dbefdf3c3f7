#pragma once

#include <string>

namespace engine {
class BasePage;
class BaseReader;
}

// The text of a page in reading order, a line for each paragraph.
std::string textOfPage(const engine::BasePage& page, const engine::BaseReader& reader);
