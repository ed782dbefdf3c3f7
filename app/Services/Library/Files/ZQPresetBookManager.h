#pragma once

// The books that the application brings along.
namespace ZQPresetBookManager {
// Puts them on the shelf, once in an installation: one that the user has removed stays away.
void handlePresetBooks();
}
