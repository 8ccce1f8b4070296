#pragma once
#include <string>

class Value;

/// A text for the log, in which passwords, account keys and tokens are stars. It may be JSON, JSON in the texts of
/// JSON, or damaged: rather too much is hidden than too little. Of a long one the beginning comes back.
std::string MaskSecrets(const std::string& text);
/// The same for data that is read again: JSON in its texts stays whole.
Value MaskSecrets(Value data);
