#pragma once

/// Takes the program's memory from the system in large pages, where it knows how. Touching fresh memory in small ones
/// is much of what a start costs, and most of what a window with thousands of cells does. To be called first of all.
void UseLargePages();
