/**
 * Config plugin that writes `colorAccent` into the day and the night colours, then points the app
 * theme at that name. As the style refers to the colour by name, Android picks the light or dark
 * value by the phone's mode.
 */
const {
  AndroidConfig,
  withAndroidColors,
  withAndroidColorsNight,
  withAndroidStyles,
} = require('expo/config-plugins');

const { assignColorValue } = AndroidConfig.Colors;
const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles;

/** The colour of the phone's own dialogs, date pickers and text cursors. */
module.exports = (config, { light, dark }) => {
  // Takes the colour first and the project later, so one function serves both colour files.
  const withColor = (value) => (project) => {
    project.modResults = assignColorValue(project.modResults, { name: 'colorAccent', value });
    return project;
  };
  const colored = withAndroidColorsNight(
    withAndroidColors(config, withColor(light)),
    withColor(dark),
  );
  return withAndroidStyles(colored, (project) => {
    project.modResults = assignStylesValue(project.modResults, {
      add: true,
      parent: getAppThemeGroup(),
      name: 'colorAccent',
      value: '@color/colorAccent',
    });
    return project;
  });
};
