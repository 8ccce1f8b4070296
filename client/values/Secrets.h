#pragma once
#include <string>

/// A text for the log, in which passwords, account keys and tokens are stars. It may be JSON, JSON in the texts of
/// JSON, or damaged: rather too much is hidden than too little.
std::string MaskSecrets(std::string text);
