#pragma once

/// Lets the newest content hold from now on, or only what came with the game. What is loaded stays with its holders.
void UseFetchedContent(bool use = true);
