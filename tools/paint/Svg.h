#pragma once
#include <string>
#include <vector>

/// The first tag of a drawing's text that begins so, up to its end; empty when there is none.
std::string TagOf(const std::string& text, const std::string& beginning);

/// The numbers in an attribute of a tag, or others where it lacks that.
std::vector<double> Numbers(const std::string& tag, const std::string& attribute, std::vector<double> others);

/// The drawing with another size and canvas, both as their attributes, and some CSS on top.
std::string WithRoot(const std::string& text, const std::string& size, const std::string& canvas,
                     const std::string& style);

/// A whole file as an address, for attributes that name one.
std::string DataAddress(const std::string& text);
