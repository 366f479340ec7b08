// The package's own stand-in: its native half exists only on a phone.
module.exports = require('react-native-keyboard-controller/jest');
